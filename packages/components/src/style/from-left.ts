import { I18nManager } from 'react-native';

/**
 * Returns a style that sets the distance from the left edge in every language. The style `left` wouldn't do:
 * phones swap left and right in right-to-left languages.
 */
export const fromLeft = <Distance>(distance: Distance): { start: Distance } | { end: Distance } =>
	I18nManager.isRTL ? { end: distance } : { start: distance };
