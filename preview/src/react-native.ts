/**
 * `react-native` for the editor: what a phone gives natively and react-native-web lacks stands in
 * `native/`.
 */
export * from './stand-ins/react-native';

import './native/appearance';
import './native/buttons';
import './native/gestures';
import './native/keyboard/events';
import './native/services';

export { Image, ImageBackground } from './native/image';
export { Modal } from './native/modal';
export { Platform } from './native/platform';
export { Pressable, TouchableWithoutFeedback } from './native/pressable';
export { Switch } from './native/switch';
export { Text, TextInput } from './native/text';
export { View } from './native/view';
export { codegenNativeComponent } from './native/views';
