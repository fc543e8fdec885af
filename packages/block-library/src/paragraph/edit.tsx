import {
	type BlockEditProps,
	AlignmentControl,
	BlockControls,
	IsInPage,
	RichText,
} from '@veltrane/block-editor';
import { createBlock } from '@veltrane/blocks';
import { __, _x } from '@veltrane/i18n';
import { type ReactNode, memo, useContext } from 'react';
import { useTextStyle } from '../text/style';
import type { ParagraphAttributes } from './index';
import { useLeaveContainer } from './use-leave-container';

const ALIGNMENTS = ['left', 'center', 'right'];

export function ParagraphEdit({
	attributes,
	clientId,
	mergeBlocks,
	onReplace,
	parentBlockAlignment = '',
	setAttributes,
	style,
}: BlockEditProps<ParagraphAttributes>): ReactNode {
	const { align, content, placeholder } = attributes;
	const inherited = ALIGNMENTS.includes(parentBlockAlignment) ? parentBlockAlignment : undefined;
	const textStyle = useTextStyle(style);
	const isInPage = useContext(IsInPage);
	return (
		<>
			<ParagraphControls align={align} setAttributes={setAttributes} />
			<RichText
				identifier="content"
				tagName="p"
				value={content}
				deleteEnter
				style={textStyle}
				onChange={(value) => setAttributes({ content: value })}
				onSplit={(part, keepsIdentity) => {
					const block = createBlock(
						'core/paragraph',
						keepsIdentity || part ? { ...attributes, content: part } : {},
					);
					return keepsIdentity ? { ...block, clientId } : block;
				}}
				onEnter={useLeaveContainer(clientId, RichText.isEmpty(content))}
				onMerge={mergeBlocks}
				onReplace={onReplace}
				onRemove={onReplace && (() => onReplace([]))}
				// In a browser, a field without a label would be named by its placeholder.
				accessibilityLabel={isInPage ? _x('Paragraph', 'block title') : undefined}
				placeholder={placeholder || __('Start writing…')}
				textAlign={align || inherited}
				__unstableEmbedURLOnPaste
			/>
		</>
	);
}

/** The paragraph's toolbar, a component of its own, so that typing doesn't render it. */
const ParagraphControls = memo(function ParagraphControls({
	align,
	setAttributes,
}: Pick<BlockEditProps<ParagraphAttributes>, 'setAttributes'> & { align?: string }): ReactNode {
	return (
		<BlockControls group="block">
			<AlignmentControl value={align} onChange={(value) => setAttributes({ align: value })} />
		</BlockControls>
	);
});
