import { AlignmentToolbar, BlockControls } from '@veltrane/block-editor';
import { __ } from '@veltrane/i18n';
import { type ReactNode, memo } from 'react';
import { type PreservedTextEditProps, PreservedTextField } from '../text/preserved-text-field';

export function VerseEdit({ style, ...props }: PreservedTextEditProps): ReactNode {
	return (
		<>
			<VerseControls textAlign={props.attributes.textAlign} setAttributes={props.setAttributes} />
			<PreservedTextField
				{...props}
				style={{ flex: 1, ...style }}
				accessibilityLabel={__('Verse text')}
				placeholder={__('Write verse…')}
			/>
		</>
	);
}

/** The verse's toolbar, a component of its own, so that typing doesn't render it. */
const VerseControls = memo(function VerseControls({
	textAlign,
	setAttributes,
}: Pick<PreservedTextEditProps, 'setAttributes'> & { textAlign?: string }): ReactNode {
	return (
		<BlockControls>
			<AlignmentToolbar
				value={textAlign}
				onChange={(value) => setAttributes({ textAlign: value })}
			/>
		</BlockControls>
	);
});
