import { I18nManager } from 'react-native';

/** So far from the left edge in every language: where texts run leftwards, phones take `left` for the right. */
export const fromLeft = <Distance>(distance: Distance): { start: Distance } | { end: Distance } =>
	I18nManager.isRTL ? { end: distance } : { start: distance };
