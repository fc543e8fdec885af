import { DropdownMenu, Icon } from '@veltrane/components';
import { __, sprintf } from '@veltrane/i18n';
import {
	headingLevel1,
	headingLevel2,
	headingLevel3,
	headingLevel4,
	headingLevel5,
	headingLevel6,
	paragraph,
} from '@veltrane/icons';
import type { ReactNode } from 'react';

/** The icons by heading level. Level 0 stands for a paragraph. */
const icons = [
	paragraph,
	headingLevel1,
	headingLevel2,
	headingLevel3,
	headingLevel4,
	headingLevel5,
	headingLevel6,
];

export function HeadingLevelGlyph({ level }: { level: number }): ReactNode {
	const icon = icons[level];
	return icon ? <Icon icon={icon} /> : null;
}

const LEVELS = [1, 2, 3, 4, 5, 6] as const;

export interface HeadingLevelDropdownProps {
	options?: readonly number[];
	value: number;
	onChange: (level: number) => void;
}

/** A toolbar button with a menu of heading levels. */
export function HeadingLevelDropdown({
	options = LEVELS,
	value,
	onChange,
}: HeadingLevelDropdownProps): ReactNode {
	return (
		<DropdownMenu
			label={__('Change level')}
			icon={<HeadingLevelGlyph level={value} />}
			controls={options.map((level) => ({
				icon: icons[level],
				title:
					/* translators: %d: heading level. */
					sprintf(__('Heading %d'), level),
				isActive: level === value,
				onClick: () => onChange(level),
			}))}
		/>
	);
}
