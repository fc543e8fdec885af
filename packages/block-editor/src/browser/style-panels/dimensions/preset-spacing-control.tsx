import {
	BaseControl,
	type BoxValues,
	DropdownMenu,
	Icon,
	MenuGroup,
	MenuItem,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { __, _x, sprintf } from '@veltrane/i18n';
import { check } from '@veltrane/icons';
import { useId, useMemo, useState } from 'react';
import { useSettings } from '../../../edit-context';
import {
	type SpacingSize,
	getPresetValueFromCustomValue,
} from '../../../styles/supports/presets/spacing';
import {
	ALL_SIDES,
	AXIAL_SIDES,
	ICONS,
	LABELS,
	type Side,
	VIEWS,
	getInitialView,
	getSupportedMenuItems,
	hasAxisSupport,
} from '../../styles/spacing-sides';
import { PresetSpacingInput, type PresetSpacingInputProps } from './preset-spacing-input';
import { getSpacingOptions } from './spacing-options';
import { SIDES_OF_AXIS, getCoveredSides } from './spacing-values';

type Sizes = SpacingSize[] | undefined;

function usePresetSpacingOptions(): SpacingSize[] {
	const [custom, theme, defaults, hasDefaults] = useSettings(
		'spacing.spacingSizes.custom',
		'spacing.spacingSizes.theme',
		'spacing.spacingSizes.default',
		'spacing.defaultSpacingSizes',
	) as [Sizes, Sizes, Sizes, boolean?];
	const offered = hasDefaults === false ? undefined : defaults;
	return useMemo(
		() => getSpacingOptions({ custom, theme, default: offered }),
		[custom, theme, offered],
	);
}

interface ViewMenuProps {
	label: string;
	sides: readonly string[];
	view: string;
	onChange: (view: string) => void;
}

function PresetSpacingViewMenu({ label, sides, view, onChange }: ViewMenuProps) {
	const entries = Object.entries(getSupportedMenuItems(sides));
	const groups = [
		entries.filter(([key]) => key !== VIEWS.custom),
		entries.filter(([key]) => key === VIEWS.custom),
	];
	return (
		<DropdownMenu
			label={sprintf(
				/* translators: %s: a kind of room, such as "Padding". */
				_x('%s options', 'Button label to reveal side configuration options'),
				label,
			)}
			className="spacing-sizes-control__dropdown"
			icon={entries.find(([key]) => key === view)?.[1].icon ?? ICONS.custom}
			toggleProps={{ size: 'small' }}
		>
			{({ onClose }) =>
				groups.map((group, index) => (
					<MenuGroup key={index}>
						{group.map(([key, entry]) => (
							<MenuItem
								key={key}
								role="menuitemradio"
								icon={entry.icon}
								iconPosition="left"
								isSelected={key === view}
								suffix={key === view && <Icon icon={check} size={24} />}
								onClick={() => {
									onChange(key);
									onClose();
								}}
							>
								{entry.label}
							</MenuItem>
						))}
					</MenuGroup>
				))
			}
		</DropdownMenu>
	);
}

/** A row of the control, with the sides that it sets. The row shows the value of the first side. */
interface Row {
	name: Side | keyof typeof SIDES_OF_AXIS;
	sides: readonly Side[];
}

const isSide = (name: string): name is Side => ALL_SIDES.includes(name as Side);

function getRows(view: string, sides: readonly string[]): Row[] {
	if (isSide(view)) return [{ name: view, sides: [view] }];
	const given = sides.length > 0 ? sides : ALL_SIDES;
	if (view !== VIEWS.axial) return getCoveredSides(given).map((name) => ({ name, sides: [name] }));
	return AXIAL_SIDES.filter((axis) => hasAxisSupport(given, axis)).map((name) => ({
		name,
		sides: SIDES_OF_AXIS[name],
	}));
}

/* translators: a kind of room and a side, such as "Padding" and "Top", or a side and the kind. */
const join = (first: string, second: string) => sprintf(__('%1$s %2$s'), first, second).trim();

export interface PresetSpacingControlProps extends Pick<
	PresetSpacingInputProps,
	'label' | 'minimumCustomValue' | 'onMouseOver' | 'onMouseOut'
> {
	values?: BoxValues;
	onChange: (values: BoxValues) => void;
	/** The names of the sides and axes that the user can set. */
	sides?: readonly string[];
	showSideInLabel?: boolean;
}

/**
 * The control for a padding, a margin or a gap in the theme's sizes. It shows a row for each axis, a row for
 * each side, or a single side.
 */
export function PresetSpacingControl({
	label,
	values = {},
	onChange,
	sides = ALL_SIDES,
	minimumCustomValue = 0,
	showSideInLabel = true,
	...pointing
}: PresetSpacingControlProps) {
	const id = useId();
	const options = usePresetSpacingOptions();
	const [view, setView] = useState(() => getInitialView(values, sides));
	const isAxesAlone = sides.length === 2 && AXIAL_SIDES.every((axis) => sides.includes(axis));
	const sideLabel = (name: string) => (showSideInLabel && isSide(name) ? LABELS[name] : '');
	function set(changed: readonly Side[], value: string | undefined): void {
		// `values` has the lengths of the presets. The other sides get their references back, so that they
		// still change with the theme.
		const others = Object.entries(values).map(([side, length]) => [
			side,
			getPresetValueFromCustomValue(length, options),
		]);
		onChange(Object.fromEntries([...others, ...changed.map((side) => [side, value])]));
	}
	return (
		<fieldset className="spacing-sizes-control" aria-labelledby={id}>
			<div className="spacing-sizes-control__header">
				<BaseControl.VisualLabel id={id} className="spacing-sizes-control__label">
					{join(label, sideLabel(view))}
				</BaseControl.VisualLabel>
				{sides.length !== 1 && !isAxesAlone && (
					<PresetSpacingViewMenu label={label} sides={sides} view={view} onChange={setView} />
				)}
			</div>
			<VStack spacing={0.5}>
				{getRows(view, sides).map((row) => (
					<PresetSpacingInput
						{...pointing}
						// The theme's sizes may be loaded after the first render, which shows them as custom
						// lengths. The key resets the input then.
						key={`${row.name} ${options.length}`}
						label={join(sideLabel(row.name), showSideInLabel ? label.toLowerCase() : label)}
						axis={isSide(row.name) ? undefined : LABELS[row.name]}
						icon={isSide(view) ? undefined : ICONS[row.name]}
						options={options}
						minimumCustomValue={minimumCustomValue}
						value={values[row.sides[0]!] ?? undefined}
						onChange={(value) => set(row.sides, value)}
					/>
				))}
			</VStack>
		</fieldset>
	);
}
