/*
 * Shows the controls for the lines, the radius and the shadow of a style, and answers each edit
 * with a complete new style for `onChange`. What the controls display comes from `inheritedValue`,
 * while `value` decides whether an item counts as set and is the base of the next style. Lines and
 * radius share the `border` key, so an edit of one has to carry the other along. References to
 * presets are resolved on the way to the controls, and picked values go through `toReference` on
 * the way back.
 */
import {
	BaseControl,
	type Border,
	__experimentalBorderBoxControl as BorderBoxControl,
	__experimentalItemGroup as ItemGroup,
	type SplitBorders,
	__experimentalToolsPanelItem as ToolsPanelItem,
	__experimentalHasSplitBorders as hasSplitBorders,
	__experimentalIsDefinedBorder as isDefinedBorder,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { useColorsPerOrigin } from '../../../styles/config/origins';
import type { SettingsTree, StyleTree } from '../../../styles/config/types';
import { useBlockSettings } from '../../../styles/config/use-block-settings';
import { useHasBorderPanelControls } from '../../styles/panel-choices';
import { ALL_SIDES } from '../../styles/spacing-sides';
import { PanelFrame, type PanelProps } from '../panel';
import { readValue, resolve, toReference, withoutValues } from '../style-values';
import { BorderRadiusControl } from './border-radius-control';
import { type Radius, toRadius } from './radius';
import { ShadowPopover } from './shadow-popover';

/**
 * Either one border for the whole box or one per side. `hasSplitBorders` tells them apart.
 */
type Lines = Border | SplitBorders;

/**
 * The keys also type the `defaultControls` prop. Colour and width share one item, which is shown
 * by default if either of them is true.
 */
const DEFAULT_CONTROLS = { radius: true, color: true, width: true, shadow: true };

/**
 * The radius is stored under `border`, so it is removed together with the lines.
 */
const resetAllFilter = (style: StyleTree | undefined) => withoutValues(style, 'border', 'shadow');

/** Converts the colour of a border, or the colour of each side if the sides have different borders. */
function mapColors(lines: Lines, convert: (color?: string) => string | undefined): Lines {
	// The result has a `color` key even if `convert` returns undefined, and that undefined then
	// replaces the old colour.
	const map = (line: Border) => ({ ...line, color: convert(line.color) });
	if (!hasSplitBorders(lines)) return map(lines);
	// A side without a border stays as it is, so `convert` runs just for sides that exist.
	const sides = ALL_SIDES.map((side) => [side, lines[side] && map(lines[side])]);
	// The converted sides must come after `lines` in the spread, or the old ones would win.
	return { ...lines, ...Object.fromEntries(sides) };
}

/**
 * Takes the shadow out before looking for a border control, so that `hasBorder` covers just the
 * remaining flags. With a radius but no colour, width or style, it is still true.
 */
function useOffered(settings: SettingsTree | undefined) {
	const { hasShadow, ...border } = useHasBorderPanelControls(settings);
	return { ...border, hasShadow, hasBorder: Object.values(border).includes(true) };
}

/**
 * Describes the panel by flags or by a block. One flag that is true is enough for the block to be
 * ignored.
 */
interface LabelOptions {
	/** The block whose settings decide on the label if neither flag is set. */
	blockName?: string;
	hasBorderControl?: boolean;
	hasShadowControl?: boolean;
}

/** Returns the title of a panel with these controls. */
export function useBorderPanelLabel({
	blockName,
	hasBorderControl,
	hasShadowControl,
}: LabelOptions = {}): string {
	// Hooks must run on each render, so the block's settings are read even if the flags decide on
	// the label.
	const ofBlock = useOffered(useBlockSettings(blockName));
	const { hasBorder, hasShadow } =
		blockName && !hasBorderControl && !hasShadowControl
			? ofBlock
			: { hasBorder: hasBorderControl, hasShadow: hasShadowControl };
	// Without a shadow the title is "Border", whether or not there is a border control. A shadow
	// alone gives "Shadow".
	if (!hasShadow) return __('Border');
	return hasBorder ? __('Border & Shadow') : __('Shadow');
}

/** The controls for the border of a box, its corners and its shadow. */
export function BorderPanel({
	as: Frame = PanelFrame,
	value,
	inheritedValue = value,
	onChange,
	settings,
	panelId,
	name,
	defaultControls = DEFAULT_CONTROLS,
}: PanelProps<keyof typeof DEFAULT_CONTROLS> & { name?: string }) {
	const colors = useColorsPerOrigin(settings);
	const offered = useOffered(settings);
	const label = useBorderPanelLabel({
		blockName: name,
		hasBorderControl: offered.hasBorder,
		hasShadowControl: offered.hasShadow,
	});
	// Both parts are the shown ones, not just the style's own. If '4px' is inherited and the user
	// sets a width, the new border stores that width and the radius '4px'.
	const { radius, ...lines }: NonNullable<StyleTree['border']> = inheritedValue?.border ?? {};
	// Deselecting the lines writes back this radius, not the inherited one, so that the reset
	// doesn't turn an inherited radius into an own one.
	const ownRadius = value?.border?.radius;
	// `Object.keys` finds the corners of an object and the characters of a string, so '4px' counts
	// with three keys. A number has no keys and needs the second test: 4 counts as set, 0 doesn't.
	const hasRadius = Object.keys(ownRadius ?? {}).length > 0 || Boolean(Number(ownRadius));

	// Replaces the whole border, so callers have to pass everything that should remain.
	const setBorder = (border: StyleTree['border']) => onChange({ ...value, border });
	// `lines` still has the references to presets. If resolved colours were stored, they would no longer
	// change with the theme.
	const setRadius = (next?: Radius) => setBorder({ ...lines, radius: next || undefined });
	// The control was given resolved colours and returns them that way, so each one is converted
	// back before it is stored. Without an argument, the radius is kept and no line remains.
	function setLines(next: Lines = {}): void {
		const presets = colors.flatMap((group) => group.colors);
		setBorder({
			radius,
			...mapColors(next, (color) => toReference(settings, 'color', presets, color)),
		});
	}
	function setShadow(shadow?: string): void {
		const lists = (settings?.shadow || undefined)?.presets;
		const presets = lists?.custom ?? lists?.theme ?? lists?.default ?? [];
		onChange({ ...value, shadow: toReference(settings, 'shadow', presets, shadow || undefined) });
	}

	// The label of the border box is visible just when a shadow is offered, as the title of the
	// panel no longer says "Border" alone then. The legend of the shadow likewise appears only
	// beside a border control.
	return (
		<Frame {...{ label, resetAllFilter, value, onChange, panelId }}>
			{(offered.hasBorderColor || offered.hasBorderWidth) && (
				<ToolsPanelItem
					label={__('Border')}
					hasValue={() => isDefinedBorder(value?.border as Lines | undefined)}
					onDeselect={() => setBorder(hasRadius ? { radius: ownRadius } : undefined)}
					isShownByDefault={defaultControls.color || defaultControls.width}
					panelId={panelId}
				>
					<BorderBoxControl
						label={__('Border')}
						hideLabelFromVision={!offered.hasShadow}
						colors={colors}
						enableAlpha
						enableStyle={offered.hasBorderStyle}
						popoverPlacement="left-start"
						popoverOffset={40}
						value={mapColors(lines, (color) => resolve(settings, color))}
						onChange={setLines}
					/>
				</ToolsPanelItem>
			)}
			{offered.hasBorderRadius && (
				<ToolsPanelItem
					label={__('Radius')}
					hasValue={() => hasRadius}
					onDeselect={() => setRadius()}
					isShownByDefault={defaultControls.radius}
					panelId={panelId}
				>
					<BorderRadiusControl values={toRadius(resolve(settings, radius))} onChange={setRadius} />
				</ToolsPanelItem>
			)}
			{offered.hasShadow && (
				<ToolsPanelItem
					as="fieldset"
					className="block-editor-global-styles__shadow"
					label={__('Shadow')}
					hasValue={() => Boolean(value?.shadow)}
					onDeselect={() => setShadow()}
					isShownByDefault={defaultControls.shadow}
					panelId={panelId}
				>
					{offered.hasBorder && (
						<BaseControl.VisualLabel as="legend">{__('Shadow')}</BaseControl.VisualLabel>
					)}
					<ItemGroup isBordered isSeparated>
						<ShadowPopover
							shadow={readValue(settings, inheritedValue, 'shadow')}
							onShadowChange={setShadow}
							settings={settings}
						/>
					</ItemGroup>
				</ToolsPanelItem>
			)}
		</Frame>
	);
}
