/*
 * Renders the panel item for a style's duotone, with a swatch on its toggle and the picker in a
 * popover. The tones shown come from `inheritedValue` with preset references resolved, while
 * changes and the check for a set value use `value` alone. A picked duotone goes through
 * `toReference` before `onChange` gets the new style, so a preset is stored by its slug.
 */
import {
	ColorIndicator,
	__experimentalDropdownContentWrapper as DropdownContentWrapper,
	type Duotone,
	DuotonePicker,
	DuotoneSwatch,
	__experimentalItemGroup as ItemGroup,
	MenuGroup,
	__experimentalToolsPanelItem as ToolsPanelItem,
} from '@veltrane/components/browser';
import { __, _x } from '@veltrane/i18n';
import { getValueFromObjectPath } from '../../store/object-path';
import { joinOrigins } from '../../styles/config/references';
import type { ByOrigin, SettingsTree, StyleTree } from '../../styles/config/types';
import { useHasFiltersPanel } from '../styles/panel-choices';
import { PanelFrame, type PanelProps } from './panel';
import { PanelDropdown } from './panel-dropdown';
import { readValue, toReference, withValues, withoutValues } from './style-values';

const PATH = 'filter.duotone';

/**
 * Stays outside the component because the frame needs the same function at every render.
 */
const resetAllFilter = (style: StyleTree | undefined) => withoutValues(style, PATH);

function getDuotonePresets(settings: SettingsTree | undefined) {
	// A missing `defaultDuotone` counts as false here.
	const { duotone = {}, defaultDuotone } = settings?.color ?? {};
	const lists = duotone as ByOrigin<{ name?: string; slug: string; colors: string[] }>;
	return joinOrigins(lists, Boolean(defaultDuotone));
}

/** The choice of the two tones in which pictures are shown. @public */
export function FiltersPanel({
	as: Frame = PanelFrame,
	value,
	inheritedValue = value,
	onChange,
	settings,
	panelId,
	defaultControls = { duotone: true },
}: PanelProps<'duotone'>) {
	const label = __('Duotone');
	const presets = getDuotonePresets(settings);
	// An inherited duotone therefore appears in the swatch although the item doesn't count as set.
	const stored = readValue<Duotone>(settings, inheritedValue, PATH);
	// If the theme no longer has the preset, its reference can't be resolved and is still a string. The panel
	// then shows no duotone.
	const duotone = typeof stored === 'string' && stored !== 'unset' ? undefined : stored;
	// Called without an argument, it clears the value. `toReference` compares with `===`, so a
	// pair of colours becomes a reference only if it is the very array that a preset resolves to.
	// An equal copy is stored as plain colours.
	const setDuotone = (picked?: Duotone) =>
		onChange(withValues(value, { [PATH]: toReference(settings, 'duotone', presets, picked) }));
	// "unset" is a string without colours to draw, so it gets the same indicator as no duotone.
	const toggle = (
		<>
			{duotone && duotone !== 'unset' ? (
				<DuotoneSwatch values={duotone} />
			) : (
				<ColorIndicator className="block-editor-duotone-control__unset-indicator" />
			)}
			<span title={label}>{label}</span>
		</>
	);
	return (
		<Frame
			label={_x('Filters', 'Name for applying graphical effects')}
			{...{ resetAllFilter, value, onChange, panelId }}
		>
			{useHasFiltersPanel(settings) && (
				<ToolsPanelItem
					label={label}
					hasValue={() => Boolean(getValueFromObjectPath(value, PATH))}
					onDeselect={() => setDuotone()}
					isShownByDefault={defaultControls.duotone}
					panelId={panelId}
				>
					<ItemGroup isBordered isSeparated>
						<PanelDropdown
							title={label}
							className="block-editor-global-styles-filters-panel__dropdown"
							popoverClassName="block-editor-duotone-control__popover"
							toggleProps={{ children: toggle }}
						>
							<DropdownContentWrapper paddingSize="small">
								<MenuGroup label={label}>
									<p>{__('Create a two-tone color effect without losing your original image.')}</p>
									<DuotonePicker duotonePalette={presets} value={duotone} onChange={setDuotone} />
								</MenuGroup>
							</DropdownContentWrapper>
						</PanelDropdown>
					</ItemGroup>
				</ToolsPanelItem>
			)}
		</Frame>
	);
}
