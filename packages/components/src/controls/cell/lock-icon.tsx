import { lock } from '@veltrane/icons';

import { Icon } from '../../basics/icon';
import { useColors } from '../../style';

/** Marks a disabled row. */
export const LockIcon = () => <Icon icon={lock} style={{ color: useColors().text }} />;
