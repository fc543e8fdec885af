import { getBlockType } from '@veltrane/blocks';
import type { ReactNode } from 'react';
import { setImmutably } from '../../store/object-path';
import { useHasColorPanel } from '../../styles/config/color-choices';
import { color } from '../../styles/supports/features/color';
import {
	colorAttributesToStyle,
	colorStyleToAttributes,
} from '../../styles/supports/presets/panel-value';
import { ColorPanel } from './color-panel';
import { type StylePanelProps, useAttributes } from './use-attributes';

const canShowGradient = (name: string): boolean =>
	!name.startsWith('core/') || Boolean(getBlockType(name)?.showsGradient);

/** The colours of a block, in its settings. */
export function ColorEdit({ clientId, name, setAttributes, settings }: StylePanelProps): ReactNode {
	const attributes = useAttributes(clientId, color.attributeKeys);
	if (!useHasColorPanel(settings) || !color.hasSupport(name)) return null;
	return (
		<ColorPanel
			settings={
				canShowGradient(name) ? settings : setImmutably(settings, ['color', 'gradients'], [])
			}
			value={colorAttributesToStyle(attributes)}
			onChange={(style) => setAttributes(colorStyleToAttributes(style))}
		/>
	);
}
