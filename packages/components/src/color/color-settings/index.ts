export { ColorSettings } from './color-settings';
export type { ColorSettingsParams } from './types';
