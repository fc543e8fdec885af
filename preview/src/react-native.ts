/**
 * `react-native` for the editor: what a phone gives natively and react-native-web lacks stands in
 * `native/`.
 */
export * from './stand-ins/react-native';

import './native/appearance';

export { Platform } from './native/platform';
export { requireNativeComponent } from './native/views';
