import type { HostEventName, HostEvents, TessaroBridge } from '../bridge/contract';
import type { Device } from './device';

export interface StandInOptions {
	/** "android" unless told otherwise. */
	platform?: string | (() => string);
	isTextInputFocused?: () => boolean;
}

/** The host's side of a stand-in. */
export interface HostHandle {
	/** Posts an event to everyone subscribed at this moment. */
	emit<Name extends HostEventName>(
		name: Name,
		...payload: HostEvents[Name] extends void ? [] : [HostEvents[Name]]
	): void;
}

type Listener = (payload: unknown) => void;

const listeners = new Map<HostEventName, ReadonlySet<Listener>>();

/**
 * Subscriptions of stand-ins are kept for all of them together, so that a view which
 * subscribed before its host was replaced still hears the new one.
 */
export const addListener: Device['addListener'] = (name, listener) => {
	// A subscription of its own for each call, even when two pass the same function.
	const own: Listener = (payload) => (listener as Listener)(payload);
	listeners.set(name, new Set(listeners.get(name)).add(own));
	return {
		remove() {
			const rest = new Set(listeners.get(name));
			rest.delete(own);
			listeners.set(name, rest);
		},
	};
};

export const emit: HostHandle['emit'] = (name, ...[payload]) => {
	for (const listener of listeners.get(name) ?? []) listener(payload);
};

const nothingInstalled = new Proxy({} as TessaroBridge, {
	get(_, name) {
		if (typeof name === 'string' && name !== 'then') {
			throw new Error(`There is no host to ask for ${name}: call installHost(module) first.`);
		}
	},
});

export function createStandIn(
	bridge: TessaroBridge = nothingInstalled,
	{ platform = 'android', isTextInputFocused = () => false }: StandInOptions = {},
): Device {
	return {
		bridge,
		platform: typeof platform === 'function' ? platform : () => platform,
		isTextInputFocused,
		addListener,
	};
}
