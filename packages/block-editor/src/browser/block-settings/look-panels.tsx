// The panels for a block's style. Each panel edits a style tree, so the block's attributes are converted to
// one and back.
import { type BlockAttributeValues, getBlockSupport } from '@veltrane/blocks';
import { useEvent } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { type ReactNode, useCallback, useEffect, useMemo, useState } from 'react';
import { type StylePanelProps, useAttributes } from '../../inspector/style-panels/use-attributes';
import type { FeatureEditProps } from '../../inspector/support-controls/edit-filter';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Dispatch } from '../../store/actions/thunk';
import { setImmutably } from '../../store/object-path';
import { useHasColorPanel } from '../../styles/config/color-choices';
import type { StyleTree } from '../../styles/config/types';
import { useBlockSettings } from '../../styles/config/use-block-settings';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';
import { hasBackgroundSupport } from '../../styles/supports/features/background';
import { border } from '../../styles/supports/features/border';
import { color } from '../../styles/supports/features/color';
import { style as styleSupport } from '../../styles/supports/features/style';
import {
	borderAttributesToStyle,
	borderStyleToAttributes,
	colorAttributesToStyle,
	colorStyleToAttributes,
} from '../../styles/supports/presets/panel-value';
import { MarginVisualizer, PaddingVisualizer } from '../overlays/spacing-visualizer';
import * as Panels from '../style-panels';
import { type BackgroundImage, withImage } from '../style-panels/background/background-values';
import {
	useHasBackgroundPanel,
	useHasBorderPanel,
	useHasDimensionsPanel,
} from '../styles/panel-choices';
import { BlockColorContrastChecker } from './page-contrast';
import { type Group, InspectorControls } from './inspector-controls';
import { getSameChange } from './same-change';
import { TextPanel } from './text-panel';

const ownStyle = ({ style }: BlockAttributeValues): StyleTree | undefined => style;
const asOwnStyle = (style: StyleTree | undefined) => ({ style: cleanEmptyObject(style) });

/**
 * Returns a frame that shows a panel's controls in a group of the block's settings, and lets the group's menu
 * reset them.
 */
const inGroup = (
	group: Group,
	toStyle: typeof ownStyle = ownStyle,
	toAttributes: (style: StyleTree) => BlockAttributeValues = asOwnStyle,
) =>
	function InspectorControl({
		label,
		resetAllFilter,
		children,
	}: Panels.PanelFrameProps): ReactNode {
		const reset = useCallback(
			(attributes: BlockAttributeValues) => ({
				...attributes,
				...toAttributes(resetAllFilter(toStyle(attributes))),
			}),
			[resetAllFilter],
		);
		return (
			// Only the border group is named after its controls: a border, a shadow or both.
			<InspectorControls
				group={group}
				label={group === 'border' ? label : undefined}
				resetAllFilter={reset}
			>
				{children}
			</InspectorControls>
		);
	};

const ColorInspectorControl = inGroup('color', colorAttributesToStyle, colorStyleToAttributes);
const BackgroundInspectorControl = inGroup('background');
const BorderInspectorControl = inGroup('border', borderAttributesToStyle, borderStyleToAttributes);
const DimensionsInspectorControl = inGroup('dimensions');

/** Returns the controls that the block type shows before the user adds them. */
const defaultControlsOf = (name: string, support: string) =>
	getBlockSupport(name, [support, '__experimentalDefaultControls']) as
		| Record<string, boolean>
		| undefined;

function ColorEdit({ clientId, name, setAttributes, settings }: StylePanelProps): ReactNode {
	const attributes = useAttributes(clientId, color.attributeKeys);
	const value = useMemo(() => colorAttributesToStyle(attributes), [attributes]);
	if (!useHasColorPanel(settings)) return null;
	const checksContrast =
		!value.color?.gradient &&
		Boolean(settings.color?.text || settings.color?.link) &&
		getBlockSupport(name, 'color.enableContrastChecker') !== false;
	return (
		<Panels.ColorPanel
			as={ColorInspectorControl}
			panelId={clientId}
			settings={settings}
			value={value}
			onChange={(style) => setAttributes(colorStyleToAttributes(style))}
			defaultControls={defaultControlsOf(name, 'color')}
		>
			{checksContrast && <BlockColorContrastChecker clientId={clientId} />}
		</Panels.ColorPanel>
	);
}

function BackgroundImagePanel({
	clientId,
	name,
	setAttributes,
	settings,
}: StylePanelProps): ReactNode {
	const { style } = useAttributes(clientId, styleSupport.attributeKeys);
	const registry = useRegistry();
	// Sets an image whose upload ended after this panel was closed. Does nothing if the block was removed, or
	// if its background image was changed in the meantime.
	function takeLateImage(image: BackgroundImage): void {
		const block: BlockAttributeValues | null = registry.select(store).getBlockAttributes(clientId);
		const own = block?.style?.background;
		if (!block || !isShallowEqual(own?.backgroundImage, style?.background?.backgroundImage)) return;
		registry
			.dispatch(store)
			.updateBlockAttributes(
				clientId,
				asOwnStyle({ ...block.style, background: withImage(own ?? {}, image) }),
			);
	}
	if (!useHasBackgroundPanel(settings) || !hasBackgroundSupport(name, 'backgroundImage'))
		return null;
	return (
		<Panels.BackgroundPanel
			as={BackgroundInspectorControl}
			panelId={clientId}
			settings={
				hasBackgroundSupport(name, 'backgroundSize')
					? settings
					: setImmutably(settings, ['background', 'backgroundSize'], false)
			}
			value={style}
			onChange={(changed) => setAttributes(asOwnStyle(changed))}
			defaultControls={defaultControlsOf(name, 'background')}
			defaultValues={{ backgroundSize: 'cover' }}
			onLateImage={takeLateImage}
		/>
	);
}

function BorderPanel({ clientId, name, setAttributes, settings }: StylePanelProps): ReactNode {
	const attributes = useAttributes(clientId, border.attributeKeys);
	const value = useMemo(() => borderAttributesToStyle(attributes), [attributes]);
	if (!useHasBorderPanel(settings)) return null;
	return (
		<Panels.BorderPanel
			as={BorderInspectorControl}
			panelId={clientId}
			settings={settings}
			value={value}
			onChange={(style) => setAttributes(borderStyleToAttributes(style))}
			defaultControls={{
				...defaultControlsOf(name, '__experimentalBorder'),
				...defaultControlsOf(name, 'shadow'),
			}}
		/>
	);
}

/**
 * Returns a state for the kind of spacing whose control is under the pointer. Until the pointer leaves the
 * control, the block's interface is hidden, as toolbars and the like would cover the spacing.
 */
function useVisualizer() {
	const registry = useRegistry();
	const [visualized, setVisualized] = useState<'padding' | 'margin' | false>(false);
	useEffect(() => {
		if (!visualized) return undefined;
		const actions = unlock<Dispatch>(registry.dispatch(store));
		actions.hideBlockInterface();
		return () => void actions.showBlockInterface();
	}, [registry, visualized]);
	return [visualized, setVisualized] as const;
}

function DimensionsPanel({ clientId, name, setAttributes, settings }: StylePanelProps): ReactNode {
	const { style } = useAttributes(clientId, styleSupport.attributeKeys);
	const [visualized, setVisualized] = useVisualizer();
	if (!useHasDimensionsPanel(settings)) return null;
	const { padding, margin } = settings.spacing ?? {};
	return (
		<>
			<Panels.DimensionsPanel
				as={DimensionsInspectorControl}
				panelId={clientId}
				settings={settings}
				value={style}
				onChange={(changed) => setAttributes(asOwnStyle(changed))}
				defaultControls={{
					...defaultControlsOf(name, 'dimensions'),
					...defaultControlsOf(name, 'spacing'),
				}}
				onVisualize={setVisualized}
			/>
			{padding && (
				<PaddingVisualizer clientId={clientId} value={style} forceShow={visualized === 'padding'} />
			)}
			{margin && (
				<MarginVisualizer clientId={clientId} value={style} forceShow={visualized === 'margin'} />
			)}
		</>
	);
}

/** The panels for a block's style in the browser's block settings. */
export function LookPanels({
	clientId,
	name,
	setAttributes,
	__unstableParentLayout,
}: FeatureEditProps): ReactNode {
	const registry = useRegistry();
	const settings = useBlockSettings(name, __unstableParentLayout);
	const change = useEvent((changed: BlockAttributeValues) => {
		const { getMultiSelectedBlockClientIds, getBlockAttributes } = registry.select(store);
		const clientIds = getMultiSelectedBlockClientIds();
		if (!clientIds.includes(clientId)) return setAttributes(changed);
		const of = (id: string) => getBlockAttributes(id) ?? {};
		const changes = clientIds.map((id) => [id, getSameChange(of(id), of(clientId), changed)]);
		registry.dispatch(store).updateBlockAttributes(clientIds, Object.fromEntries(changes), true);
	});
	const props = { clientId, name, setAttributes: change, settings };
	return (
		<>
			<ColorEdit {...props} />
			<BackgroundImagePanel {...props} />
			<TextPanel {...props} />
			<BorderPanel {...props} />
			<DimensionsPanel {...props} />
		</>
	);
}
