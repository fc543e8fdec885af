import type { ViewProps as AllViewProps } from 'react-native';

/**
 * What a spec extends. Codegen knows it by this name alone and follows no import, while the compiler
 * must let a view tell more in its focus events than others do.
 */
export type ViewProps = Omit<AllViewProps, 'onFocus' | 'onBlur'>;
