export { LinkSettings } from './link-settings';
export type { LinkSettingsProps } from './link-settings';
export { LinkSettingsNavigation } from './link-settings-navigation';
export type { LinkSettingsNavigationProps } from './link-settings-navigation';
export { LinkSettingsScreen } from './link-settings-screen';
export type { LinkAttributes, LinkSettingsOptions } from './types';
