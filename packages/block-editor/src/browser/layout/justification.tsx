import {
	__experimentalToggleGroupControl as ToggleGroupControl,
	__experimentalToggleGroupControlOptionIcon as ToggleGroupControlOptionIcon,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import {
	type JustifyContent,
	getJustifications,
} from '../../toolbar/alignment-control/justify-content-control';

export const SIDES: readonly JustifyContent[] = ['left', 'center', 'right'];

interface JustificationProps {
	allowed: readonly JustifyContent[];
	value: string;
	onChange: (justifyContent: string) => void;
	className?: string;
}

/** The choice of the side at which a container's blocks are aligned, as a row of icons. */
export const Justification = ({ allowed, ...props }: JustificationProps): ReactNode => (
	<ToggleGroupControl label={__('Justification')} {...props}>
		{getJustifications()
			.filter(({ name }) => allowed.includes(name))
			.map(({ name, icon, title }) => (
				<ToggleGroupControlOptionIcon key={name} value={name} icon={icon} label={title} />
			))}
	</ToggleGroupControl>
);
