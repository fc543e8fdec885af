/*
 * Renders the dimension controls that the settings enable and turns each edit into a whole new
 * style for `onChange`. What the controls display is read from the inherited style with presets
 * resolved, whereas edits and the test for a set value use the block's own style. Most edits go
 * through `set`; minimum height and aspect ratio share `setHeight`, and the child layout is
 * written as one object.
 */
import { __experimentalUseCustomUnits as useCustomUnits } from '@veltrane/components';
import {
	type BoxValues,
	__experimentalHStack as HStack,
	Icon,
	__experimentalToolsPanelItem as ToolsPanelItem,
	__experimentalUnitControl as UnitControl,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { positionCenter, stretchWide } from '@veltrane/icons';
import { getValueFromObjectPath } from '../../../store/object-path';
import type { SettingsTree, StyleTree } from '../../../styles/config/types';
import { cleanEmptyObject } from '../../../styles/supports/clean-empty-object';
import { hasChildLayout } from '../../styles/panel-choices';
import { PanelFrame, type PanelProps } from '../panel';
import { readValue, resolve, withValues, withoutValues } from '../style-values';
import { AspectRatioSelect } from './aspect-ratio-select';
import { BlockHeightControl } from './block-height-control';
import { type ChildLayout, ChildSizingControl, GRID_MEMBERS } from './child-sizing-control';
import { GapControl, SidesControl } from './spacing-controls';
import { getSideList, hasSpacingPresets } from './spacing-values';

/**
 * The path of each control's value in a style. The setting that enables the control has the same path in the
 * settings.
 */
const PATHS = {
	contentSize: 'layout.contentSize',
	wideSize: 'layout.wideSize',
	padding: 'spacing.padding',
	margin: 'spacing.margin',
	blockGap: 'spacing.blockGap',
	minHeight: 'dimensions.minHeight',
	aspectRatio: 'dimensions.aspectRatio',
};

type Control = keyof typeof PATHS;

const UNITS = ['%', 'px', 'em', 'rem', 'vw'];

/**
 * Clears the values of all controls here, whether or not they are shown. The members of a child's
 * layout have no entry in `PATHS`, so their paths are built separately; a new member that isn't in
 * `GRID_MEMBERS` must be added here too.
 */
function resetAllFilter(style: StyleTree | undefined): StyleTree {
	const ofChild = ['selfStretch', 'flexSize', ...GRID_MEMBERS].map((name) => `layout.${name}`);
	const reset = withoutValues(style, ...Object.values(PATHS), ...ofChild);
	// Removing the paths can leave a layout without members, hence the extra cleaning of that one
	// object.
	return { ...reset, layout: cleanEmptyObject(reset.layout) };
}

/**
 * Returns the value at a path with its references to presets resolved, including those in the members of an
 * object.
 */
function readLengths<Value>(
	{ dimensions, spacing }: SettingsTree = {},
	style: StyleTree | undefined,
	path: string,
): Value | undefined {
	// References are resolved against these two groups of settings alone.
	const settings = { dimensions, spacing };
	const value = readValue<Value>(settings, style, path);
	// A string is complete at this point, and a missing value stays missing. Only objects, such as
	// a padding with "top" and "left", need each member resolved; their keys stay the same.
	if (!value || typeof value !== 'object') return value;
	const members = Object.entries(value).map(([key, member]) => [key, resolve(settings, member)]);
	return Object.fromEntries(members);
}

/**
 * The child layout is named apart from `Control` because it has no path in `PATHS`:
 * `hasChildLayout` decides whether it appears, not a setting of the same path.
 */
export interface DimensionsPanelProps extends PanelProps<Control | 'childLayout'> {
	/**
	 * Called with the kind of spacing whose control the pointer or the focus enters, and with false when it
	 * leaves.
	 */
	onVisualize?: (property: 'padding' | 'margin' | false) => void;
	/** Whether the panel also has controls for the width of the content. */
	includeLayoutControls?: boolean;
}

/**
 * The controls for the size of a box, and for the space in and around it. Controls that `defaultControls`
 * doesn't mention are shown.
 */
export function DimensionsPanel({
	as: Frame = PanelFrame,
	value,
	inheritedValue = value,
	onChange,
	settings,
	panelId,
	defaultControls,
	onVisualize,
	includeLayoutControls = false,
}: DimensionsPanelProps) {
	// An empty list in the settings is kept, as only null or undefined leads to the fallback.
	const availableUnits = (settings?.spacing?.units as string[] | undefined) ?? UNITS;
	const units = useCustomUnits({ availableUnits });
	const hasPresets = hasSpacingPresets(settings);

	// The result serves as a switch for the control and, for spacing, also as the source of the
	// sides that can be set.
	const setting = (key: Control) => getValueFromObjectPath(settings, PATHS[key]);
	const shown = <Value = string,>(key: Control) =>
		readLengths<Value>(settings, inheritedValue, PATHS[key]);
	// Starts from `value`, not from `inheritedValue`, so that an edit of the padding doesn't copy
	// an inherited margin into the block's own style. Without `next` the path is set to undefined,
	// which is how items are reset.
	const set = (key: Control, next?: unknown) => onChange(withValues(value, { [PATHS[key]]: next }));
	// A box has either a minimum height or an aspect ratio, so setting one of them removes the other.
	const setHeight = (minHeight?: string, aspectRatio?: string) =>
		onChange(withValues(value, { [PATHS.minHeight]: minHeight, [PATHS.aspectRatio]: aspectRatio }));
	// An inherited value is displayed but doesn't count as set, because `hasValue` looks at
	// `value` alone.
	const item = (key: Control) => ({
		hasValue() {
			const own = getValueFromObjectPath(value, PATHS[key]);
			// An object counts once it has a member, so {} is unset. The string "0" is truthy and
			// therefore counts as a set value.
			return typeof own === 'object' ? Object.keys(own!).length > 0 : Boolean(own);
		},
		isShownByDefault: defaultControls?.[key] ?? true,
		panelId,
	});
	const spacingItem = (key: Control, label: string) => ({
		...item(key),
		label,
		className: hasPresets ? 'tools-panel-item-spacing' : undefined,
		onDeselect: () => set(key),
	});
	// The part that padding, margin and block gap have in common. Each caller adds the value, and
	// the minimum where there is one.
	const spacingControl = (key: Control, label: string) => ({
		label,
		hasPresets,
		units,
		sides: getSideList(setting(key)),
		onChange: (next: unknown) => set(key, next),
	});

	// Stays empty unless the caller asks for layout controls, and the introductory sentence in the
	// panel then disappears as well.
	const widths = (
		[
			['contentSize', __('Content size'), __('Content'), positionCenter],
			['wideSize', __('Wide size'), __('Wide'), stretchWide],
		] as const
	).filter(([key]) => includeLayoutControls && setting(key));
	// The third member is the lowest length allowed: CSS has no negative padding, but margins may
	// be negative.
	const rooms = (
		[
			['padding', __('Padding'), 0],
			['margin', __('Margin'), -Infinity],
		] as const
	).filter(([key]) => setting(key));

	// A frame passed as `as` receives the same props as `PanelFrame`, including the filter that
	// resets the style.
	return (
		<Frame label={__('Dimensions')} {...{ resetAllFilter, value, onChange, panelId }}>
			{widths.length > 0 && (
				<span className="span-columns">{__('Set the width of the main content area.')}</span>
			)}
			{widths.map(([key, name, label, icon]) => (
				<ToolsPanelItem
					{...item(key)}
					key={key}
					label={name}
					className="single-column"
					onDeselect={() => set(key)}
				>
					<HStack className="block-editor-dimensions-panel__width" align="flex-end" spacing={1}>
						<UnitControl
							label={label}
							min={0}
							units={units}
							value={shown(key) ?? ''}
							onChange={(text) => set(key, text || undefined)}
						/>
						<Icon icon={icon} />
					</HStack>
				</ToolsPanelItem>
			))}
			{rooms.map(([key, label, min]) => (
				<ToolsPanelItem {...spacingItem(key, label)} key={key}>
					<SidesControl
						{...spacingControl(key, label)}
						min={min}
						value={shown<string | BoxValues>(key)}
						onMouseOver={() => onVisualize?.(key)}
						onMouseOut={() => onVisualize?.(false)}
					/>
				</ToolsPanelItem>
			))}
			{Boolean(setting('blockGap')) && (
				<ToolsPanelItem {...spacingItem('blockGap', __('Block spacing'))}>
					<GapControl
						{...spacingControl('blockGap', __('Block spacing'))}
						value={shown('blockGap')}
					/>
				</ToolsPanelItem>
			)}
			{hasChildLayout(settings) && (
				<ChildSizingControl
					value={readLengths<ChildLayout>(settings, inheritedValue, 'layout')}
					onChange={(layout) => onChange({ ...value, layout })}
					parentLayout={settings?.parentLayout}
					isShownByDefault={defaultControls?.childLayout ?? true}
					panelId={panelId}
				/>
			)}
			{Boolean(setting('minHeight')) && (
				<ToolsPanelItem
					{...item('minHeight')}
					label={__('Minimum height')}
					onDeselect={() => setHeight()}
				>
					<BlockHeightControl
						label={__('Minimum height')}
						value={shown('minHeight')}
						onChange={(height) => setHeight(height || undefined)}
					/>
				</ToolsPanelItem>
			)}
			{Boolean(setting('aspectRatio')) && (
				<AspectRatioSelect
					{...item('aspectRatio')}
					value={shown('aspectRatio')}
					onChange={(ratio) => setHeight(undefined, ratio)}
				/>
			)}
		</Frame>
	);
}
