import { chevronLeft, chevronRight } from '@veltrane/icons';
import { I18nManager } from 'react-native';

import { Icon } from '../../basics/icon';
import { useColors } from '../../style';

/** Ends a row that leads to a further screen; points the way the language is read. */
export const Chevron = () => (
	<Icon icon={I18nManager.isRTL ? chevronLeft : chevronRight} style={{ color: useColors().icon }} />
);
