import type { ReactNode } from 'react';
import { useBlockSettings } from '../../styles/config/use-block-settings';
import type { FeatureEditProps } from '../support-controls/edit-filter';
import { ColorEdit } from './color-edit';
import { TypographyEdit } from './typography-edit';

/** What a phone offers of a block's style, in its settings. */
export function StylePanels({
	clientId,
	name,
	setAttributes,
	__unstableParentLayout,
}: FeatureEditProps): ReactNode {
	const settings = useBlockSettings(name, __unstableParentLayout);
	const props = { clientId, name, setAttributes, settings };
	return (
		<>
			<ColorEdit {...props} />
			<TypographyEdit {...props} />
		</>
	);
}
