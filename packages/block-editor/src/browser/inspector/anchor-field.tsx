import { ExternalLink, TextControl } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { getAnchorHelp, toAnchor } from '../../inspector/support-controls/anchor-field';
import type { FeatureEditProps } from '../../inspector/support-controls/edit-filter';
import { InspectorControls } from './inspector-controls';

/** The name by which links find the block, among its advanced settings. */
export const AnchorField = ({
	anchor = '',
	setAttributes,
}: FeatureEditProps & { anchor?: string }): ReactNode => (
	<InspectorControls group="advanced">
		<TextControl
			className="html-anchor-control"
			label={__('HTML anchor')}
			value={anchor}
			onChange={(text) => setAttributes({ anchor: toAnchor(text) })}
			autoCapitalize="none"
			autoComplete="off"
			help={
				<>
					{getAnchorHelp()}{' '}
					<ExternalLink href={__('https://help.example.org/anchors')}>
						{__('Learn more about anchors')}
					</ExternalLink>
				</>
			}
		/>
	</InspectorControls>
);
