import type { BlockAttributeValues } from '@veltrane/blocks';
import { FooterMessageControl, TextControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { InspectorControls } from '../inspector-controls';

interface AnchorFieldProps {
	anchor?: string;
	setAttributes: (attributes: BlockAttributeValues) => void;
}

/** Replaces the characters that the fragment of an address can't contain. */
export const toAnchor = (text: string): string => text.replace(/[\s#]/g, '-');

export const getAnchorHelp = (): string =>
	__(
		'Enter a word or two — without spaces — to make a unique web address just for this block, called an “anchor”. Then, you’ll be able to link directly to this section of your page.',
	);

/** The advanced setting for the block's HTML anchor, to which links can lead. */
export function AnchorField({ anchor = '', setAttributes }: AnchorFieldProps): ReactNode {
	return (
		<InspectorControls group="advanced">
			<TextControl
				label={__('HTML anchor')}
				placeholder={__('Add an anchor')}
				value={anchor}
				onChange={(text) => setAttributes({ anchor: toAnchor(text) })}
				autoCapitalize="none"
				autoComplete="off"
				separatorType="none"
			/>
			<FooterMessageControl label={getAnchorHelp()} separatorType="none" />
		</InspectorControls>
	);
}
