import { getBlockType } from '@veltrane/blocks';
import type { ReactNode } from 'react';
import { setImmutably } from '../../store/object-path';
import type { MergedStyle } from '../../styles/global-styles';
import { color } from '../../styles/supports/features/color';
import {
	colorAttributesToStyle,
	colorStyleToAttributes,
} from '../../styles/supports/presets/panel-value';
import { ColorPanel } from './color-panel';
import { type StylePanelProps, useAttributes } from './use-attributes';

const canShowGradient = (name: string): boolean =>
	!name.startsWith('core/') || Boolean(getBlockType(name)?.showsGradient);

interface ColorEditProps extends StylePanelProps {
	/** The style with which the post currently shows the block. */
	style: MergedStyle;
}

/** The settings for the colours of a block. */
export function ColorEdit({
	clientId,
	name,
	setAttributes,
	settings,
	style,
}: ColorEditProps): ReactNode {
	const attributes = useAttributes(clientId, color.attributeKeys);
	return (
		<ColorPanel
			shown={style}
			settings={
				canShowGradient(name) ? settings : setImmutably(settings, ['color', 'gradients'], [])
			}
			value={colorAttributesToStyle(attributes)}
			onChange={(next) => setAttributes(colorStyleToAttributes(next))}
		/>
	);
}
