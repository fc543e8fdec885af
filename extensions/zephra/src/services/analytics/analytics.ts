// Events are only queued here. The scripts of the web page around the editor send them.
import { HOSTS } from '../../hosts';
import { createDebugLog } from '../../site/debug-log';
import { readGlobal, writeGlobal } from '../../site/globals';

export type Properties = Record<string, unknown>;

/** The function that Google Analytics takes its commands through. It queues them until the script has loaded. */
type CommandFunction = ((...command: unknown[]) => void) & { q?: unknown[][]; l?: number };

const log = createDebugLog('qels:analytics');

/**
 * The list hangs on the function itself and is created by the first command, so each entry of `q`
 * is one command's arguments.
 */
const queue: CommandFunction = (...command) => void (queue.q ??= []).push(command);
// An existing queue is kept, so commands that were pushed before this module loaded aren't lost.
writeGlobal('_tkq', readGlobal('_tkq') ?? []);
writeGlobal('ga', Object.assign(readGlobal<CommandFunction>('ga') ?? queue, { l: Date.now() }));

// The globals are read at every call, because the page's scripts replace them when they have loaded.
const track = (...command: unknown[]) => void readGlobal<unknown[][]>('_tkq')!.push(command);
const sendToGoogle = (...command: unknown[]) => readGlobal<CommandFunction>('ga')!(...command);

let user: { ID: number; username: string } | undefined;
let superProps: Properties | undefined;
let googleAnalytics: { isEnabled: boolean; key: string | null } = { isEnabled: false, key: null };
/**
 * Nothing sets this back to false, so the tracker keeps the key and user that were known at the
 * first page view or event.
 */
let isTrackerCreated = false;
let mcAnalyticsEnabled = false;

const tracks = {
	recordEvent(name: string, properties: Properties = {}): void {
		// A name without the prefix, such as `page_view`, is logged and dropped. Nothing is
		// thrown, so a caller learns of it only from the debug log.
		if (!/^(gardix|zephra)_/.test(name)) {
			log('- Event name must be prefixed by "gardix_" or "zephra_"');
			return;
		}
		if (superProps) {
			log('- Super Props: %o', superProps);
			// With super properties `{ a: 2, b: 3 }`, an event's `{ a: 1, c: 4 }` is sent as `{ a:
			// 2, b: 3, c: 4 }`.
			Object.assign(properties, superProps);
		}
		log('Record event "%s" called with props %s', name, JSON.stringify(properties));
		track('recordEvent', name, properties);
	},
	// A plain string is wrapped, so `'menu'` is sent as `{ target: 'menu' }`, while an object
	// serves as the properties itself.
	recordZephraClick: (target: string | Properties): void =>
		tracks.recordEvent('zephra_vta_click', typeof target === 'object' ? target : { target }),
	recordPageView: (path: string): void => tracks.recordEvent('gardix_page_view', { path }),
	setOptOut(isOptedOut: boolean): void {
		log('Pushing setOptOut: %o', isOptedOut);
		track('setOptOut', isOptedOut);
	},
};

type Purchase = [
	id: string,
	name: string,
	sku: string,
	revenue: number,
	price: number,
	quantity: number,
	currency: string,
];

const ga = {
	initialize(): void {
		if (!isTrackerCreated) {
			// User 7 is passed as `u-7`. Without a user the options are empty, and the tracker has
			// no user id.
			sendToGoogle('create', googleAnalytics.key, 'auto', user ? { userId: `u-${user.ID}` } : {});
			isTrackerCreated = true;
		}
	},
	recordPageView(page: string, title: string): void {
		// This runs before the switch is checked, so the tracker is created even while sending is
		// off.
		ga.initialize();
		log(`Recording Page View ~ [URL: ${page}] [Title: ${title}]`);
		if (googleAnalytics.isEnabled) {
			// Setting the page on the tracker makes later events count for it too, not just the
			// page view that follows.
			sendToGoogle('set', 'page', page);
			sendToGoogle('send', { hitType: 'pageview', page, title });
		}
	},
	recordEvent(category: string, action: string, label?: string, value?: number): void {
		ga.initialize();
		log(
			`Recording Event ~ [Category: ${category}] [Action: ${action}]` +
				(label === undefined ? '' : ` [Option Label: ${label}]`) +
				(value === undefined ? '' : ` [Option Value: ${value}]`),
		);
		if (googleAnalytics.isEnabled) {
			sendToGoogle('send', 'event', category, action, label, value);
		}
	},
	// Purchases ignore the switch and don't create the tracker. The order of commands matters: the
	// ecommerce plug-in has to be required before its commands, the item refers to its transaction
	// by the same `id`, and the last command sends what the others have collected.
	recordPurchase(...[id, name, sku, revenue, price, quantity, currency]: Purchase): void {
		sendToGoogle('require', 'ecommerce');
		sendToGoogle('ecommerce:addTransaction', { id, revenue, currency });
		sendToGoogle('ecommerce:addItem', { id, name, sku, price, quantity });
		sendToGoogle('ecommerce:send');
	},
};

/**
 * Returns a function that counts a stat, given by its group and its name. To count several stats, the caller
 * passes a record of their names by group.
 */
const bumping =
	(verb: string, prefix: string, version: string) =>
	(group: string | Readonly<Record<string, string>>, name = ''): void => {
		if (typeof group === 'string') {
			log(`${verb} stat "${name}" in group "${group}"`);
		} else {
			log(`${verb} stats %o`, group);
		}
		// The log entry above is written even if counting is off, but no request is made.
		if (!mcAnalyticsEnabled) {
			return;
		}
		// Both forms become pairs of group and name. With the prefix `x_`, the group `a b` and the
		// name `c&d` give `&x_a%20b=c%26d`; without a prefix, `{ a: '1', b: '2' }` gives
		// `&a=1&b=2`.
		const pairs = Object.entries(typeof group === 'string' ? { [group]: name } : group)
			.map(([key, value]) => `&${prefix}${encodeURIComponent(key)}=${encodeURIComponent(value)}`)
			.join('');
		const scheme = readGlobal<Location>('location')?.protocol ?? 'https:';
		// The random number makes each address different, so that a cached reply doesn't swallow a
		// count.
		const url = `${scheme}//${HOSTS.statPixel}/g.gif?v=${version}${pairs}&t=${Math.random()}`;
		// A count that is lost does no harm, so a failure is ignored.
		fetch(url, { mode: 'no-cors' }).catch(() => {});
	};

export const analytics = {
	// The user is set before `identifyUser` reads it. Leaving out `props` clears the super
	// properties of an earlier call.
	initialize(ID: number, username: string, props?: Properties): void {
		analytics.setUser(ID, username);
		analytics.setSuperProps(props);
		analytics.identifyUser();
	},
	setUser: (ID: number, username: string): void => void (user = { ID, username }),
	/** Sets properties that are sent with every event. They override the event's own. */
	setSuperProps: (props?: Properties): void => void (superProps = props),
	// Merges into what is set already, unlike `setSuperProps`, which replaces it. It also works if
	// nothing is set, since spreading undefined adds nothing.
	assignSuperProps: (props: Properties): void => void (superProps = { ...superProps, ...props }),
	identifyUser: (): void => user && track('identifyUser', user.ID, user.username),
	setProperties: (props: Properties): void => track('setProperties', props),
	clearedIdentity: (): void => track('clearIdentity'),
	setGoogleAnalyticsEnabled: (isEnabled: boolean, key: string | null = null): void =>
		void (googleAnalytics = { isEnabled, key }),
	setMcAnalyticsEnabled: (isEnabled: boolean): void => void (mcAnalyticsEnabled = isEnabled),
	tracks,
	ga,
	pageView: {
		// One view goes to both services, but the switch for Google Analytics holds back only the
		// second.
		record(url: string, title: string): void {
			tracks.recordPageView(url);
			ga.recordPageView(url, title);
		},
	},
	purchase: { record: (...purchase: Purchase): void => ga.recordPurchase(...purchase) },
	mc: {
		bumpStat: bumping('Bumping', 'x_', 'vtnet-no-pv'),
		bumpStatWithPageView: bumping('Built', '', 'vtnet'),
	},
};
