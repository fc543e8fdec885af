/*
 * Edits the border of a box, either as one border for all sides or as one per side. On each render
 * `BorderBoxControl` derives a shared border and a set of sides from `value` and hands them to
 * `BorderControl`, which edits a single border. Edits return through `changeAll` or `changeSides`,
 * which report sides that don't differ as one border, and an empty one as undefined. Only the
 * linked toggle is local state; the border itself belongs to the caller.
 */
import { __ } from '@veltrane/i18n';
import { useState } from 'react';
import {
	type AnyBorder,
	type Border,
	type SplitBorders,
	getBorderDiff,
	getCommonBorder,
	getSplitBorders,
	hasMixedBorders,
	hasSplitBorders,
	isCompleteBorder,
	isEmptyBorder,
} from '../../css/border';
import { Button } from '../basics/button';
import { ToggleGroupControl, ToggleGroupControlOption } from '../fields/choices';
import { UnitControl } from '../fields/number-fields';
import { VStack } from '../layout/box';
import { Dropdown, DropdownContentWrapper } from '../overlays/dropdown';
import type { PopoverProps } from '../overlays/popover';
import { SIDES, SidesFrame } from './box-control';
import { ColorPalette, type PaletteColors } from './color-palette';
import { ColorIndicator } from './swatches';

interface BorderOptions {
	colors?: PaletteColors;
	disableCustomColors?: boolean;
	enableAlpha?: boolean;
	enableStyle?: boolean;
	popoverPlacement?: PopoverProps['placement'];
	popoverOffset?: number;
}

interface BorderControlProps extends BorderOptions {
	label: string;
	hideLabelFromVision?: boolean;
	placeholder?: string;
	value?: Border;
	onChange: (border: Border) => void;
}

function BorderControl({
	value = {},
	onChange,
	colors,
	disableCustomColors,
	enableAlpha,
	enableStyle = true,
	popoverPlacement,
	popoverOffset,
	...field
}: BorderControlProps) {
	const label = enableStyle ? __('Border color and style picker') : __('Border color picker');
	const picker = (
		<Dropdown
			popoverProps={{ 'aria-label': label, placement: popoverPlacement, offset: popoverOffset }}
			renderToggle={({ isOpen, onToggle }) => (
				<Button size="compact" label={label} showTooltip aria-expanded={isOpen} onClick={onToggle}>
					<ColorIndicator colorValue={value.color} />
				</Button>
			)}
			renderContent={() => (
				<DropdownContentWrapper paddingSize="medium">
					<VStack spacing={4}>
						<ColorPalette
							colors={colors}
							disableCustomColors={disableCustomColors}
							enableAlpha={enableAlpha}
							value={value.color}
							onChange={(color) => onChange({ ...value, color })}
						/>
						{enableStyle && (
							<ToggleGroupControl
								label={__('Style')}
								isBlock
								value={value.style}
								onChange={(style) => onChange({ ...value, style })}
							>
								<ToggleGroupControlOption value="solid" label={__('Solid')} />
								<ToggleGroupControlOption value="dashed" label={__('Dashed')} />
								<ToggleGroupControlOption value="dotted" label={__('Dotted')} />
							</ToggleGroupControl>
						)}
					</VStack>
				</DropdownContentWrapper>
			)}
		/>
	);
	// An emptied width becomes undefined instead of an empty string. `value` is spread in first,
	// so the colour and style survive a change of width.
	return (
		<UnitControl
			{...field}
			min={0}
			prefix={picker}
			value={value.width}
			onChange={(width) => onChange({ ...value, width: width || undefined })}
		/>
	);
}

export interface BorderBoxControlProps extends BorderOptions {
	label?: string;
	hideLabelFromVision?: boolean;
	value?: AnyBorder;
	onChange: (border: Border | SplitBorders | undefined) => void;
}

/**
 * Used for the shared border and for single sides, so that clearing the last field yields
 * undefined instead of an object without content.
 */
const orNone = (border?: Border) => (isEmptyBorder(border) ? undefined : border);

/**
 * A control for the border of a box: one border for all sides, or one for each side. If all sides are the
 * same, they are reported as one border.
 */
export function BorderBoxControl({
	label,
	hideLabelFromVision,
	value,
	onChange,
	...options
}: BorderBoxControlProps) {
	const isMixed = hasMixedBorders(value);
	// `isMixed` counts only on the first render: a later `value` with differing sides doesn't
	// unlink the control. The user can also link mixed sides, and then gets the "Mixed"
	// placeholder.
	const [isLinked, setIsLinked] = useState(!isMixed);
	// `?? undefined` converts null, because the default `{}` in `BorderControl` replaces only
	// undefined, and reading `color` from null would throw.
	const common = (hasSplitBorders(value) ? getCommonBorder(value) : value) ?? undefined;
	const split = hasSplitBorders(value) ? value : getSplitBorders(value);
	const changeSides = (sides: SplitBorders) =>
		onChange(hasMixedBorders(sides) ? sides : orNone(sides.top));
	function changeAll(border: Border): void {
		// If the widths of the sides differ, `border.width` may be only their unit, which can't be applied to
		// all sides.
		const hasWidth = !Number.isNaN(parseFloat(String(border.width)));
		// A border that isn't mixed is simply replaced. Mixed sides are overwritten as a whole
		// only by a complete border with a numeric width: "3px" parses to 3, while "px" or a
		// missing width gives NaN.
		if (!isMixed || (hasWidth && isCompleteBorder(border))) return onChange(orNone(border));
		// Only the changed fields are applied to all sides. Fields in which the sides differ stay as they
		// are.
		const change = getBorderDiff(common ?? {}, border);
		// For example, if top is 1px red and the others are 2px red, choosing blue changes just
		// the colour: top becomes 1px blue, the others 2px blue. A side without a border receives
		// only the change.
		changeSides(Object.fromEntries(SIDES.map((side) => [side, { ...split?.[side], ...change }])));
	}
	const labels = {
		top: __('Top border'),
		right: __('Right border'),
		bottom: __('Bottom border'),
		left: __('Left border'),
	};
	return (
		<SidesFrame
			label={label}
			hideLabelFromVision={hideLabelFromVision}
			isLinked={isLinked}
			onLink={setIsLinked}
		>
			{isLinked ? (
				<BorderControl
					{...options}
					label={__('Border width')}
					hideLabelFromVision
					placeholder={isMixed ? __('Mixed') : undefined}
					value={common}
					onChange={changeAll}
				/>
			) : (
				SIDES.map((side) => (
					<BorderControl
						{...options}
						key={side}
						label={labels[side]}
						value={split?.[side]}
						onChange={(border) => changeSides({ ...split, [side]: orNone(border) })}
					/>
				))
			)}
		</SidesFrame>
	);
}
