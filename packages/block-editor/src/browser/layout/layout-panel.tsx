import { getBlockSupport } from '@veltrane/blocks';
import { Button, ButtonGroup, PanelBody, ToggleControl } from '@veltrane/components/browser';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import type { ComponentType, ReactNode } from 'react';
import { useSettings } from '../../edit-context';
import type { FeatureEditProps } from '../../inspector/support-controls/edit-filter';
import { store } from '../../store';
import { type Layout, getLayoutTypes } from '../../styles/layout';
import { InspectorControls } from '../block-settings/inspector-controls';
import { GridVisualizer } from '../overlays/grid-visualizer';
import { ConstrainedControls } from './constrained-controls';
import type { LayoutControlsProps, LayoutSupport } from './controls-props';
import { FlexControls, FlexToolbarControls } from './flex-controls';
import { GridControls } from './grid-controls';
import './layout.css';

type Controls = Partial<
	Record<'inspectorControls' | 'toolBarControls', ComponentType<LayoutControlsProps>>
>;

/** The controls of each layout type in a browser, by the name of the type. The flow layout has no settings. */
const CONTROLS = new Map<string, Controls>([
	['flex', { inspectorControls: FlexControls, toolBarControls: FlexToolbarControls }],
	['constrained', { inspectorControls: ConstrainedControls }],
	['grid', { inspectorControls: GridControls, toolBarControls: GridVisualizer }],
]);

const LayoutTypeSwitcher = ({
	type,
	onChange,
}: {
	type: string;
	onChange: (type: string) => void;
}) => (
	<ButtonGroup className="block-editor-hooks__layout-types">
		{getLayoutTypes().map(({ name, label }) => (
			<Button key={name} isPressed={name === type} onClick={() => onChange(name)}>
				{label}
			</Button>
		))}
	</ButtonGroup>
);

const WidthToggle = ({ isOn, onChange }: { isOn: boolean; onChange: (type: string) => void }) => (
	<ToggleControl
		className="block-editor-hooks__toggle-control"
		label={__('Inner blocks use content width')}
		checked={isOn}
		onChange={() => onChange(isOn ? 'default' : 'constrained')}
		help={
			isOn
				? __('Nested blocks use content width with options for full and wide widths.')
				: __('Nested blocks will fill the width of this container. Toggle to constrain.')
		}
	/>
);

/** The controls for how a container arranges its blocks, in the block's settings and in its toolbar. */
export function LayoutPanel({
	layout: own,
	setAttributes,
	name,
	clientId,
}: FeatureEditProps & { layout?: Layout }): ReactNode {
	const [ofTheme] = useSettings('layout') as [LayoutSupport?];
	const hasThemeLayouts = useSelect((select) => select(store).getSettings().supportsLayout, []);
	const ofType: LayoutSupport = { ...(getBlockSupport(name, 'layout') as LayoutSupport) };
	const support = { ...ofTheme, ...ofType };
	const { allowEditing = true, allowInheriting = true, allowSwitching } = support;
	const type = own?.type ?? ofType.default?.type ?? 'default';
	const isStacked = type === 'default' || type === 'constrained';
	if (!allowEditing || (isStacked && !hasThemeLayouts)) return null;

	const layout = own ?? support.default ?? {};
	// In older posts, a layout with a content width counts as constrained even without a layout type.
	const hasWidths = Boolean(layout.inherit || layout.contentSize);
	const onChange = (changed: Layout) => setAttributes({ layout: changed });
	const setType = (chosen: string) => onChange({ type: chosen });
	const props = { layout, onChange, name, clientId };
	const { inspectorControls: Settings, toolBarControls: Tools } = CONTROLS.get(type) ?? {};
	return (
		<>
			<InspectorControls>
				<PanelBody title={__('Layout')}>
					{allowInheriting && (isStacked || own?.inherit) && (
						<WidthToggle isOn={type === 'constrained' || hasWidths} onChange={setType} />
					)}
					{!layout.inherit && allowSwitching && (
						<LayoutTypeSwitcher type={type} onChange={setType} />
					)}
					{Settings && <Settings {...props} layoutBlockSupport={support} />}
					{!layout.type && hasWidths && Settings !== ConstrainedControls && (
						<ConstrainedControls {...props} layoutBlockSupport={support} />
					)}
				</PanelBody>
			</InspectorControls>
			{!layout.inherit && Tools && <Tools {...props} layoutBlockSupport={ofType} />}
		</>
	);
}
