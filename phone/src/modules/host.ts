/** The host app's side of the bridge. */
import type { HostEventName, HostEvents, TessaroBridge } from '@veltrane/host';
import { natively } from '../runtime/meter';
import { fault } from '../runtime/report';
import { device, setup } from '../runtime/setup';
import { answering, emitDeviceEvent } from './module';

type Requests = {
	[
		Name in keyof TessaroBridge as TessaroBridge[Name] extends (...parameters: never) => unknown
			? Name
			: never
	]: TessaroBridge[Name];
};

const refuse = () =>
	Promise.reject(Object.assign(new Error('Nothing was picked.'), { code: 'EUNSPECIFIED' }));

/** The site has nothing, which unlike a failure makes the editor neither warn nor try again. */
const notFound = () => Promise.reject(Object.assign(new Error('Not found'), { code: '404' }));

const USUAL_ANSWERS: Partial<Requests> = {
	fetchRequest: notFound,
	postRequest: notFound,
	showUserSuggestions: refuse,
	showXpostSuggestions: refuse,
	requestConnectionStatus: answering(true),
	requestBlockTypeImpressions: answering({}),
	requestFocalPointPickerTooltipShown: answering(true),
	getOtherMediaOptions: answering([]),
	logException: answering(),
};

let answers = USUAL_ANSWERS;
let requests: { name: string; parameters: unknown[] }[] = [];

export const host = {
	/** Posts an event to the editor. */
	send<Name extends HostEventName>(
		name: Name,
		...[payload]: HostEvents[Name] extends void ? [] : [HostEvents[Name]]
	): void {
		emitDeviceEvent(name, payload);
	},
	/** Answers these requests so for the rest of the scenario. `answering` makes a callback's answer. */
	answer(own: Partial<Requests>): void {
		answers = { ...answers, ...own };
	},
	/** The arguments of each such request in this scenario. */
	requests<Name extends keyof Requests>(name: Name): Parameters<Requests[Name]>[] {
		const made = requests.filter((request) => request.name === name);
		return made.map(({ parameters }) => parameters as Parameters<Requests[Name]>);
	},
};

/** Forgets the requests so far, and how this scenario answers them. */
export function resetHost(): void {
	answers = USUAL_ANSWERS;
	requests = [];
}

/** Arguments cross into native code as copies. */
const copy = (value: unknown): unknown =>
	typeof value === 'object' ? JSON.parse(JSON.stringify(value)) : value;

/** What `typeof` says of the arguments that native code converts without mercy. */
const KINDS: Record<string, string> = {
	StringTypeAnnotation: 'string',
	NumberTypeAnnotation: 'number',
	BooleanTypeAnnotation: 'boolean',
	FunctionTypeAnnotation: 'function',
	ArrayTypeAnnotation: 'object',
};

function request(name: string, types: string[], parameters: unknown[]): unknown {
	const fits = (type: string, at: number) => {
		const kind = typeof parameters[at];
		// A module that no spec was built for gets its own texts back.
		const isOwnId = device.hasOldStyleBridge && kind === 'string' && KINDS[type] === 'number';
		return !KINDS[type] || kind === KINDS[type] || isOwnId;
	};
	if (parameters.length !== types.length || !types.every(fits)) {
		fault(`The host's ${name} doesn't take (${parameters.map((one) => typeof one).join(', ')})`);
	}
	requests.push({ name, parameters: natively(() => parameters.map(copy)) });
	return Reflect.get(answers, name)?.(...parameters);
}

/** The module of a host that has built what the spec says, and no more. */
export function createBridge(): object {
	const constants = { isInitialColorSchemeDark: device.scheme === 'dark' };
	const methods = Object.entries(setup.bridge).map(([name, types]) => [
		name,
		(...parameters: unknown[]) => request(name, types, parameters),
	]);
	return {
		...Object.fromEntries(methods),
		getConstants: device.hasOldStyleBridge ? undefined : () => constants,
		...(device.hasOldStyleBridge && constants),
	};
}
