import { I18nManager } from 'react-native';

/**
 * Returns the flexbox alignment for an element that a site floats to a side. In languages that are written
 * from right to left, a row begins on the right, but "left" is still the left.
 */
export const getPlaceOnSide = (side: 'left' | 'right'): 'flex-start' | 'flex-end' =>
	(side === 'right') === I18nManager.isRTL ? 'flex-start' : 'flex-end';
