import type {
	HostEventListener,
	HostEventName,
	Subscription,
	TessaroBridge,
} from '../bridge/contract';

/** The basis of the bridge: the native module, its events and some facts about the platform. */
export interface Device {
	bridge: TessaroBridge;
	isInitialColorSchemeDark?: boolean;
	/** Returns the name of the operating system, which may change between calls in tests and in the preview. */
	platform(): string;
	isTextInputFocused(): boolean;
	addListener<Name extends HostEventName>(
		name: Name,
		listener: HostEventListener<Name>,
	): Subscription;
}

/**
 * The device of a phone, which device.native.ts defines. Elsewhere there is none until `installHost` is
 * called.
 */
export const phone: Device | undefined = undefined as Device | undefined;
