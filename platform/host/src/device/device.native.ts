import { NativeEventEmitter, Platform, TextInput, TurboModuleRegistry } from 'react-native';
import type { TurboModule } from 'react-native';

import type { TessaroBridge } from '../bridge/contract';
import type { Device } from './device';

type NativeBridge = TessaroBridge &
	TurboModule &
	ConstructorParameters<typeof NativeEventEmitter>[0];

const bridge = TurboModuleRegistry.getEnforcing<NativeBridge>('TessaroBridge');
const events = new NativeEventEmitter(bridge);

export const phone: Device | undefined = {
	bridge,
	platform: () => Platform.OS,
	isTextInputFocused: () => TextInput.State.currentlyFocusedInput() != null,
	addListener: (name, listener) => events.addListener(name, listener),
};
