export { withConstrainedTabbing } from './with-constrained-tabbing';
export { withFallbackStyles } from './with-fallback-styles';
export { withFilters } from './with-filters';
export { withFocusOutside } from './with-focus-outside';
export { withFocusReturn } from './with-focus-return';
export { withNotices } from './with-notices';
export type { NoticesProps } from './with-notices';
export { withSpokenMessages } from './with-spoken-messages';
export type { SpokenMessagesProps } from './with-spoken-messages';
