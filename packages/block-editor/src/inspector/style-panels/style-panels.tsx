import type { ReactNode } from 'react';
import { useHasColorPanel } from '../../styles/config/color-choices';
import { useBlockSettings } from '../../styles/config/use-block-settings';
import { useGlobalStyles } from '../../styles/global-styles';
import { color } from '../../styles/supports/features/color';
import { InspectorControls } from '../inspector-controls';
import type { FeatureEditProps } from '../support-controls/edit-filter';
import { ColorEdit } from './color-edit';
import { TypographyEdit } from './typography-edit';
import { useOfferedSizes } from './use-typography';

/**
 * The style settings that a phone offers for a block. This component only checks for each selected block
 * whether there are any; the panels do the rest, and are rendered only while the settings sheet is open.
 */
export function StylePanels({
	clientId,
	name,
	setAttributes,
	__unstableParentLayout,
}: FeatureEditProps): ReactNode {
	const settings = useBlockSettings(name, __unstableParentLayout);
	const style = useGlobalStyles();
	const offeredSizes = useOfferedSizes({ name, settings });
	const hasColors = useHasColorPanel(settings) && color.hasSupport(name);
	return (
		<>
			{hasColors && (
				<InspectorControls>
					<ColorEdit {...{ clientId, name, setAttributes, settings, style }} />
				</InspectorControls>
			)}
			{offeredSizes && (
				<InspectorControls>
					<TypographyEdit {...{ clientId, setAttributes }} offered={offeredSizes} />
				</InspectorControls>
			)}
		</>
	);
}
