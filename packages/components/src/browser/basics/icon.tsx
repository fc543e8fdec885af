import { clsx } from 'clsx';
import { Icon as Drawing, type IconSource } from '../../basics/icon';

export interface IconProps {
	icon?: IconSource;
	size?: number;
	className?: string;
}

/** An icon in the colour of the surrounding text. Screen readers ignore it. */
export const Icon = ({ icon, size, className }: IconProps) => (
	<span aria-hidden className={clsx('components-icon', className)}>
		<Drawing icon={icon} size={size} color="currentColor" />
	</span>
);
