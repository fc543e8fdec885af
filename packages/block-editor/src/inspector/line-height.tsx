import { UnitControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';

/** What most themes have where nothing is set. */
const USUAL = 1.5;

/** How many of each unit make one font size; for pixels, that of a usual text. */
const PER_FONT_SIZE: Record<string, number> = { '': 1, em: 1, rem: 1, '%': 100, px: 16 };

function toFactor(value: string | number = ''): number {
	const [, amount, unit = ''] = /^([\d.]+)(em|rem|%|px)?$/.exec(String(value).trim()) ?? [];
	const factor = Number(amount) / PER_FONT_SIZE[unit]!;
	return Number.isNaN(factor) ? USUAL : factor;
}

interface LineHeightControlProps {
	/** A factor of the font size, or whatever else CSS takes; nothing or an empty text where none is set. */
	value?: string | number;
	onChange: (value: number) => void;
}

/** A row that sets how far the lines of a text stand apart. */
export const LineHeightControl = ({ value, onChange }: LineHeightControlProps): ReactNode => (
	<UnitControl
		label={__('Line Height')}
		min={1}
		max={5}
		step={0.01}
		units={false}
		value={toFactor(value)}
		onChange={onChange}
	/>
);
