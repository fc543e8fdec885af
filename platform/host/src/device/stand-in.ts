import type { HostEventName, HostEvents, TessaroBridge } from '../bridge/contract';
import type { Device } from './device';

export interface StandInOptions {
	/** The name of the operating system, "android" by default. */
	platform?: string | (() => string);
	isTextInputFocused?: () => boolean;
}

/** The host's side of a stand-in for a phone. */
export interface HostHandle {
	/** Sends an event to all current subscribers. */
	emit<Name extends HostEventName>(
		name: Name,
		...payload: HostEvents[Name] extends void ? [] : [HostEvents[Name]]
	): void;
}

type Listener = (payload: unknown) => void;

const listeners = new Map<HostEventName, ReadonlySet<Listener>>();

/**
 * All stand-ins share their subscriptions, so that a view that subscribed before its host was replaced
 * receives the events of the new host.
 */
export const addListener: Device['addListener'] = (name, listener) => {
	// Each call creates a subscription of its own, even if two calls pass the same function.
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
