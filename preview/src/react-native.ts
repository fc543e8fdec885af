/**
 * `react-native` for the editor: what a phone gives natively and react-native-web lacks stands in
 * `native/`.
 */
export * from './stand-ins/react-native';

import './native/appearance';
import './native/buttons';
import './native/services';

export { Image, ImageBackground } from './native/image';
export { Platform } from './native/platform';
export { Text, TextInput } from './native/text';
export { requireNativeComponent } from './native/views';
