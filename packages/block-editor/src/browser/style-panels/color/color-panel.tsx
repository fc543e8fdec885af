/*
 * Shows one row per subject, such as text or links, with a dropdown in which its colours are
 * picked. `getColorItems` turns the settings into rows with paths into the style, and the rest of
 * the panel works on those paths alone. Circles and pickers show the inherited style, while resets
 * and the first tab depend on the style's own values. All edits of single rows end in `write`,
 * which builds a new style from `value`.
 */
import {
	ColorIndicator,
	__experimentalDropdownContentWrapper as DropdownContentWrapper,
	Tabs,
	__experimentalToolsPanelItem as ToolsPanelItem,
	__experimentalTruncate as Truncate,
	__experimentalZStack as ZStack,
} from '@veltrane/components/browser';
import { __, sprintf } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import {
	useHasBackgroundPanel,
	useHasButtonPanel,
	useHasCaptionPanel,
	useHasHeadingPanel,
	useHasLinkPanel,
	useHasTextPanel,
} from '../../../styles/config/color-choices';
import { useColorsPerOrigin, useGradientsPerOrigin } from '../../../styles/config/origins';
import { PanelFrame, type PanelFrameProps, type PanelProps } from '../panel';
import { PanelDropdown } from '../panel-dropdown';
import { readValue, toReference } from '../style-values';
import { ColorGradientControl } from './color-gradient-control';
import {
	type ColorItem,
	type ColorTab,
	getColorItems,
	withColors,
	withoutColors,
} from './color-items';

/**
 * The keys are those of the items. The single levels h1 to h6 have no entry, so they aren't shown
 * by default.
 */
const DEFAULT_CONTROLS = {
	text: true,
	background: true,
	link: true,
	heading: true,
	button: true,
	caption: true,
};

/**
 * The frame used unless the caller passes another one as `as`.
 */
const ColorFrame = ({ children, ...props }: PanelFrameProps) => (
	<PanelFrame {...props} headingLevel={3} className="color-block-support-panel">
		<div className="color-block-support-panel__inner-wrapper">{children}</div>
	</PanelFrame>
);

interface ColorDropdownProps {
	item: ColorItem;
	/**
	 * Reads what is in effect, including inherited values, whereas `own` reads just what the style
	 * itself sets.
	 */
	shown: (path: string) => string | undefined;
	own: (path: string) => string | undefined;
	renderTab: (tab: ColorTab) => ReactNode;
}

function ColorDropdown({
	item: { label, indicators, tabs },
	shown,
	own,
	renderTab,
}: ColorDropdownProps) {
	/* translators: %s: what has the colour, such as "Text" or "Background". */
	const title = sprintf(__('Color %s styles'), label);
	// Each circle takes the first of its paths that has a value. For a background the gradient
	// comes before the colour, so it wins if both are set.
	const toggle = (
		<>
			<ZStack>
				{indicators.map((paths) => (
					<ColorIndicator key={paths[0]} colorValue={paths.map(shown).find(Boolean)} />
				))}
			</ZStack>
			<Truncate className="block-editor-panel-color-gradient-settings__color-name" title={label}>
				{label}
			</Truncate>
		</>
	);
	// A single tab is rendered without a tab list. Otherwise the dropdown opens on the first tab
	// whose value the style sets itself, so a background with just a gradient of its own opens on
	// the gradient.
	return (
		<PanelDropdown
			title={title}
			className="block-editor-tools-panel-color-gradient-settings__dropdown"
			toggleProps={{
				className: 'block-editor-panel-color-gradient-settings__dropdown',
				label: title,
				children: toggle,
			}}
		>
			<DropdownContentWrapper paddingSize="none">
				<div className="block-editor-panel-color-gradient-settings__dropdown-content">
					{tabs.length === 1 ? (
						renderTab(tabs[0]!)
					) : (
						<Tabs defaultTabId={tabs.find(({ path }) => own(path))?.key}>
							<Tabs.TabList aria-label={label}>
								{tabs.map((tab) => (
									<Tabs.Tab key={tab.key} tabId={tab.key}>
										{tab.label}
									</Tabs.Tab>
								))}
							</Tabs.TabList>
							{tabs.map((tab) => (
								<Tabs.TabPanel key={tab.key} tabId={tab.key}>
									{renderTab(tab)}
								</Tabs.TabPanel>
							))}
						</Tabs>
					)}
				</div>
			</DropdownContentWrapper>
		</PanelDropdown>
	);
}

/**
 * The controls for the colours of a style's text, background and links, and of other elements such as
 * headings.
 */
export function ColorPanel({
	as: Frame = ColorFrame,
	value,
	inheritedValue = value,
	onChange,
	settings,
	panelId,
	defaultControls = DEFAULT_CONTROLS,
	children,
}: PanelProps & { children?: ReactNode }) {
	const colors = useColorsPerOrigin(settings);
	const gradients = useGradientsPerOrigin(settings);
	const { custom, customGradient } = settings?.color ?? {};
	// Colours are offered if there is a preset or custom ones are allowed, and gradients likewise.
	// The hooks in this object have to run on each render, so none of them may move behind a
	// condition.
	const items = getColorItems({
		colors: colors.length > 0 || Boolean(custom),
		gradients: gradients.length > 0 || Boolean(customGradient),
		text: useHasTextPanel(settings),
		background: useHasBackgroundPanel(settings),
		link: useHasLinkPanel(settings),
		caption: useHasCaptionPanel(settings),
		button: useHasButtonPanel(settings),
		heading: useHasHeadingPanel(settings),
	});
	const shown = (path: string) => readValue(settings, inheritedValue, path);
	const own = (path: string) => readValue(settings, value, path);
	// Changes the own style, so inherited colours aren't copied into it. `shown` lets links follow
	// the text: if both show '#111' and the text becomes '#222', the links get '#222' too.
	// Resetting the text takes such links along in the same way.
	const write = (changed: Record<string, string | undefined>) =>
		onChange(withColors(value, changed, shown));

	function renderTab({ path, isGradient, replaces }: ColorTab): ReactNode {
		function pick(picked?: string): void {
			// The picker returns a plain value, so the presets of all origins are searched for it
			// in one list.
			const presets = isGradient
				? gradients.flatMap((group) => group.gradients)
				: colors.flatMap((group) => group.colors);
			// A picked 'blue' that is the preset "sea" is stored as 'var:preset|color|sea' and can
			// follow later changes of the preset.
			const stored = toReference(settings, isGradient ? 'gradient' : 'color', presets, picked);
			// Sets the value and removes the one it replaces in a single write. Two writes would
			// both start from the same `value`, and the second would undo the first.
			write({ [path]: stored, ...(replaces && { [replaces]: undefined }) });
		}
		// Just one of the two handlers is passed, so the control shows either the palette or the
		// gradients and no tabs of its own. An inherited value that differs from the own one can't
		// be cleared, as there is nothing here to remove.
		return (
			<ColorGradientControl
				colors={colors}
				gradients={gradients}
				disableCustomColors={!custom}
				disableCustomGradients={!customGradient}
				showTitle={false}
				enableAlpha
				headingLevel={3}
				clearable={shown(path) === own(path)}
				{...(isGradient
					? { gradientValue: shown(path), onGradientChange: pick }
					: { colorValue: shown(path), onColorChange: pick })}
			/>
		);
	}

	// Both the test for a value and the reset use all paths of an item. A gradient that is stored
	// but has no tab, because the settings no longer offer gradients, therefore still counts and
	// can be removed.
	return (
		<Frame label={__('Elements')} resetAllFilter={withoutColors} {...{ value, onChange, panelId }}>
			{items.map((item) => (
				<ToolsPanelItem
					key={item.key}
					className="block-editor-tools-panel-color-gradient-settings__item"
					label={item.label}
					hasValue={() => item.paths.some(own)}
					onDeselect={() => write(Object.fromEntries(item.paths.map((path) => [path, undefined])))}
					isShownByDefault={defaultControls[item.key as keyof typeof defaultControls]}
					panelId={panelId}
				>
					<ColorDropdown {...{ item, shown, own, renderTab }} />
				</ToolsPanelItem>
			))}
			{children}
		</Frame>
	);
}
