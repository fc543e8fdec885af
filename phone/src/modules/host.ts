/** The host app's side of the bridge. */
import type { HostEventName, HostEvents, TessaroBridge } from '@veltrane/host';
import { natively } from '../runtime/meter';
import { device } from '../runtime/setup';
import { answering, emitDeviceEvent } from './module';

type Requests = {
	[
		Name in keyof TessaroBridge as TessaroBridge[Name] extends (...parameters: never) => unknown
			? Name
			: never
	]: TessaroBridge[Name];
};

const refuse = () =>
	Promise.reject(Object.assign(new Error('There is no network.'), { code: 'EUNSPECIFIED' }));

const USUAL_ANSWERS: Partial<Requests> = {
	fetchRequest: refuse,
	postRequest: refuse,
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

export function resetHost(): void {
	answers = USUAL_ANSWERS;
	requests = [];
}

/** Arguments cross into native code as copies. */
const copy = (value: unknown): unknown =>
	typeof value === 'object' ? JSON.parse(JSON.stringify(value)) : value;

function request(name: string, parameters: unknown[]): unknown {
	requests.push({ name, parameters: natively(() => parameters.map(copy)) });
	return Reflect.get(answers, name)?.(...parameters);
}

export const bridge = new Proxy(
	{},
	{
		get: (_, name: string) =>
			name === 'isInitialColorSchemeDark'
				? device.scheme === 'dark'
				: (...parameters: unknown[]) => request(name, parameters),
	},
);
