// Exports all drawing elements of `react-native-svg` under their own names. The exports below replace some of
// these elements and add others.
export * from 'react-native-svg';
/** @public */
export { View } from 'react-native';

export { BlockQuotation } from './block-quotation';
export type { QuotationStyle } from './block-quotation';
export { HorizontalRule } from './horizontal-rule';
export type { HorizontalRuleProps } from './horizontal-rule';
export { G, Path } from './shapes';
export { INK, SVG } from './svg';
export type { SVGProps } from './svg';
