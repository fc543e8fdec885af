/*
 * Renders the typography controls that the settings allow and writes each change into a copy of
 * the style. Controls show the inherited value with its references resolved, but whether an item
 * is set depends on the style's own value. `item` wraps each control in a panel item, and `set` or
 * `setAppearance` passes the whole new style to `onChange`. Fonts and font sizes that match a
 * preset are stored as references to it.
 */
import {
	FontSizePicker,
	__experimentalNumberControl as NumberControl,
	__experimentalToolsPanelItem as ToolsPanelItem,
	type ToolsPanelItemProps,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { getValueFromObjectPath } from '../../../store/object-path';
import { joinOrigins } from '../../../styles/config/references';
import type { StyleTree } from '../../../styles/config/types';
import { getTypographyChoices } from '../../../styles/config/typography-choices';
import { PanelFrame, type PanelProps } from '../panel';
import { readValue, toReference, withValues } from '../style-values';
import {
	type FontAppearance,
	FontAppearanceControl,
	getAppearanceChoice,
} from './font-appearance-control';
import { FontFamilyControl, listFontFamilies } from './font-family-control';
import { LetterSpacingControl } from './letter-spacing-control';
import { LineHeightControl } from './line-height-control';
import {
	TextDecorationControl,
	TextTransformControl,
	WritingModeControl,
} from './segmented-controls';

type Control = keyof ReturnType<typeof getTypographyChoices>;

/**
 * Items that take the full width. The others get the class "single-column".
 */
const WHOLE_ROW: readonly Control[] = ['fontFamily', 'fontSize', 'textTransform'];

/**
 * Empties the whole `typography` object, so values in it for which the panel has no control are
 * removed too.
 */
const resetAllFilter = (style: StyleTree | undefined) => ({ ...style, typography: {} });

/**
 * The controls for the font and the layout of a style's text. Without `defaultControls`, all controls that
 * the settings allow are shown.
 *
 * @public
 */
export function TypographyPanel({
	as: Frame = PanelFrame,
	value,
	inheritedValue = value,
	onChange,
	settings,
	panelId,
	defaultControls,
}: PanelProps<Control>) {
	const choices = getTypographyChoices(settings);
	const { fontFamilies, fontSizes, fontStyle, fontWeight, ...flags } = settings?.typography ?? {};
	const families = listFontFamilies(fontFamilies);
	const appearance = { hasFontStyles: Boolean(fontStyle), hasFontWeights: Boolean(fontWeight) };

	// Reads the style's own value, with a reference left as it is.
	const own = (key: string) => getValueFromObjectPath(value, ['typography', key]);
	const shown = (key: string) => readValue(settings, inheritedValue, `typography.${key}`);
	// Any falsy value clears the property: "" from the font's Default option, or the 0 that an
	// empty column count becomes.
	const set = (key: string, next?: unknown) =>
		onChange(withValues(value, { [`typography.${key}`]: next || undefined }));
	// Sets both properties in one change. Two calls of `set` would both start from the same
	// `value`, so the second would discard the first. A property missing from `next` is cleared,
	// as with the option "Default".
	const setAppearance = (next: FontAppearance = {}) =>
		onChange(
			withValues(value, {
				'typography.fontStyle': next.fontStyle,
				'typography.fontWeight': next.fontWeight,
			}),
		);
	// For controls whose value can be stored just as they report it.
	const field = (key: Control) => ({
		value: shown(key),
		onChange: (next: unknown) => set(key, next),
	});
	// Gives nothing to render if the settings don't allow the control. If `defaultControls` is
	// given, a control it doesn't name starts hidden. `props` comes last so that an item can
	// replace the standard check and reset.
	const item = (
		key: Control,
		label: string,
		control: ReactNode,
		props?: Partial<ToolsPanelItemProps>,
	) =>
		choices[key] && (
			<ToolsPanelItem
				label={label}
				className={WHOLE_ROW.includes(key) ? undefined : 'single-column'}
				hasValue={() => Boolean(own(key))}
				onDeselect={() => set(key)}
				isShownByDefault={!defaultControls || defaultControls[key]}
				panelId={panelId}
				{...props}
			>
				{control}
			</ToolsPanelItem>
		);

	return (
		<Frame label={__('Typography')} {...{ resetAllFilter, value, onChange, panelId }}>
			{item(
				'fontFamily',
				__('Font'),
				<FontFamilyControl
					fontFamilies={families}
					value={shown('fontFamily')}
					onChange={(text) =>
						set('fontFamily', toReference(settings, 'font-family', families, text))
					}
				/>,
			)}
			{item(
				'fontSize',
				__('Size'),
				<FontSizePicker
					fontSizes={joinOrigins(fontSizes, Boolean(flags.defaultFontSizes))}
					disableCustomFontSizes={!flags.customFontSize}
					withSlider
					value={shown('fontSize')}
					onChange={(size, preset) =>
						set('fontSize', preset?.slug ? `var:preset|font-size|${preset.slug}` : size)
					}
				/>,
			)}
			{item(
				'fontAppearance',
				getAppearanceChoice(appearance).label,
				<FontAppearanceControl
					{...appearance}
					value={{ fontStyle: shown('fontStyle'), fontWeight: shown('fontWeight') }}
					onChange={setAppearance}
				/>,
				{
					// "fontAppearance" is no key of the style: the choice is stored under two
					// others, which the standard check and reset would miss.
					hasValue: () => Boolean(own('fontStyle') || own('fontWeight')),
					onDeselect: () => setAppearance(),
				},
			)}
			{item('lineHeight', __('Line height'), <LineHeightControl {...field('lineHeight')} />, {
				// A stored line height of 0 counts as set, which the standard check for a truthy
				// value would deny.
				hasValue: () => own('lineHeight') !== undefined,
			})}
			{item(
				'letterSpacing',
				__('Letter spacing'),
				<LetterSpacingControl {...field('letterSpacing')} __unstableInputWidth="auto" />,
			)}
			{item(
				'textColumns',
				__('Columns'),
				<NumberControl
					label={__('Columns')}
					min={1}
					max={6}
					spinControls="custom"
					initialPosition={1}
					value={shown('textColumns')}
					onChange={(count = 0) => set('textColumns', Math.round(count))}
				/>,
			)}
			{item(
				'textDecoration',
				__('Decoration'),
				<TextDecorationControl {...field('textDecoration')} />,
			)}
			{item('writingMode', __('Orientation'), <WritingModeControl {...field('writingMode')} />)}
			{item(
				'textTransform',
				__('Letter case'),
				<TextTransformControl {...field('textTransform')} />,
			)}
		</Frame>
	);
}
