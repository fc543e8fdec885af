import { chevronLeft, chevronRight } from '@veltrane/icons';
import { I18nManager } from 'react-native';

import { Icon } from '../../basics/icon';
import { useColors } from '../../style';

/** Marks a row that opens another screen. The chevron points in the reading direction. */
export const Chevron = () => (
	<Icon icon={I18nManager.isRTL ? chevronLeft : chevronRight} style={{ color: useColors().icon }} />
);
