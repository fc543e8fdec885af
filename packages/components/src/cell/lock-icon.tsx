import { lock } from '@veltrane/icons';

import { Icon } from '../icon';
import { spacing, useColors } from '../style';

/** Marks a row that can't be used. */
export const LockIcon = () => (
	<Icon icon={lock} style={{ marginStart: spacing.small, color: useColors().text }} />
);
