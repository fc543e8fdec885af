import { I18nManager } from 'react-native';

/**
 * Where in its row something stands that a site floats to a side. The row of some languages begins on the
 * right, and "left" is left there, too.
 */
export const getPlaceOnSide = (side: 'left' | 'right'): 'flex-start' | 'flex-end' =>
	(side === 'right') === I18nManager.isRTL ? 'flex-start' : 'flex-end';
