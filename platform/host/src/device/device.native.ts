import { NativeEventEmitter, Platform, TextInput } from 'react-native';

import type { TessaroBridge } from '../bridge/contract';
import nativeModule from '../specs/NativeTessaroBridge';
import type { Device } from './device';

const bridge = nativeModule as TessaroBridge;
const events = new NativeEventEmitter(nativeModule);

export const phone: Device | undefined = {
	bridge,
	isInitialColorSchemeDark:
		bridge.isInitialColorSchemeDark ?? nativeModule.getConstants?.()?.isInitialColorSchemeDark,
	platform: () => Platform.OS,
	isTextInputFocused: () => TextInput.State.currentlyFocusedInput() != null,
	addListener: (name, listener) => events.addListener(name, listener),
};
