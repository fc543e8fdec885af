import type {
	HostEventListener,
	HostEventName,
	Subscription,
	TessaroBridge,
} from '../bridge/contract';

/** What lies beneath the bridge: the native module, its events and some facts of the platform. */
export interface Device {
	bridge: TessaroBridge;
	isInitialColorSchemeDark?: boolean;
	/** The operating system's name, asked anew each time. */
	platform(): string;
	isTextInputFocused(): boolean;
	addListener<Name extends HostEventName>(
		name: Name,
		listener: HostEventListener<Name>,
	): Subscription;
}

/** Off the phone there is none until `installHost` brings one; see device.native.ts. */
export const phone: Device | undefined = undefined as Device | undefined;
