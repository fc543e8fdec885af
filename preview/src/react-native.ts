/**
 * The module that the editor gets for `react-native`: react-native-web, extended by the features of a phone
 * that it lacks. They are in the folder `native/`.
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
