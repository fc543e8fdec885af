/** The simulated host app's side of the bridge. */
import type { HostEventName, HostEvents, TessaroBridge } from '@veltrane/host';
import { natively } from '../runtime/meter';
import { fault } from '../runtime/report';
import { device, setup } from '../runtime/setup';
import { openHostScreen } from '../views/modal';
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

/**
 * Answers that the site doesn't have the content. Unlike any other failure, this makes the editor neither
 * warn nor repeat the request.
 */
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
	/** Sends an event to the editor. */
	send<Name extends HostEventName>(
		name: Name,
		...[payload]: HostEvents[Name] extends void ? [] : [HostEvents[Name]]
	): void {
		emitDeviceEvent(name, payload);
	},
	/**
	 * Sets how the host answers these requests until the scenario ends. For requests with a callback, create
	 * the answer with `answering`.
	 */
	answer(own: Partial<Requests>): void {
		answers = { ...answers, ...own };
	},
	/** Returns the arguments of each request with this name that the editor has made in this scenario. */
	requests<Name extends keyof Requests>(name: Name): Parameters<Requests[Name]>[] {
		const made = requests.filter((request) => request.name === name);
		return made.map(({ parameters }) => parameters as Parameters<Requests[Name]>);
	},
};

/** Forgets the recorded requests and the scenario's own answers. */
export function resetHost(): void {
	answers = USUAL_ANSWERS;
	requests = [];
}

/** Copies an argument, because native code gets copies of all objects. */
const copy = (value: unknown): unknown =>
	typeof value === 'object' ? JSON.parse(JSON.stringify(value)) : value;

/** The `typeof` that native code requires for each argument type of the spec. */
const KINDS: Record<string, string> = {
	StringTypeAnnotation: 'string',
	NumberTypeAnnotation: 'number',
	BooleanTypeAnnotation: 'boolean',
	FunctionTypeAnnotation: 'function',
	ArrayTypeAnnotation: 'object',
};

/** The requests for which the host opens a screen of its own. */
const OPENS_SCREEN =
	/^(request(MediaPickFrom|MediaEditor|UnsupportedBlockFallback|Preview)|show\w+Suggestions)$/;

function request(name: string, types: string[], parameters: unknown[]): unknown {
	const fits = (type: string, at: number) => {
		const kind = typeof parameters[at];
		// A host with an old-style module may use strings as ids, and gets them back where the spec has
		// numbers.
		const isOwnId = device.hasOldStyleBridge && kind === 'string' && KINDS[type] === 'number';
		return !KINDS[type] || kind === KINDS[type] || isOwnId;
	};
	if (parameters.length !== types.length || !types.every(fits)) {
		fault(`The host's ${name} doesn't take (${parameters.map((one) => typeof one).join(', ')})`);
	}
	requests.push({ name, parameters: natively(() => parameters.map(copy)) });
	if (OPENS_SCREEN.test(name)) openHostScreen();
	return Reflect.get(answers, name)?.(...parameters);
}

/** Creates the host's native module with the methods of the spec and no others. */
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
