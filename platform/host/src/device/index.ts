import type { TessaroBridge } from '../bridge/contract';
import { phone } from './device';
import type { Device } from './device';
import { createStandIn, emit } from './stand-in';
import type { HostHandle, StandInOptions } from './stand-in';

export let device: Device = phone ?? createStandIn();

/** The host's native module. */
export let bridge: TessaroBridge = device.bridge;

/** Whether the host started in the dark colour scheme. Events report later changes. */
export let isInitialColorSchemeDark = phone?.isInitialColorSchemeDark ?? false;

/**
 * Replaces the phone's native module with `module`, for tests and the preview. A test can pass only the
 * requests that it expects.
 */
export function installHost(module: Partial<TessaroBridge>, options?: StandInOptions): HostHandle {
	device = createStandIn(module as TessaroBridge, options);
	bridge = device.bridge;
	isInitialColorSchemeDark = bridge.isInitialColorSchemeDark ?? false;
	return { emit };
}
