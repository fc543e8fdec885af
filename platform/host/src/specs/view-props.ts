import type { ViewProps as AllViewProps } from 'react-native';

/**
 * The base of the props in a spec. Codegen recognises the base only by the name `ViewProps`, and doesn't
 * follow imports. The focus events are left out here, because a view's own events may contain more than the
 * usual ones.
 */
export type ViewProps = Omit<AllViewProps, 'onFocus' | 'onBlur'>;
