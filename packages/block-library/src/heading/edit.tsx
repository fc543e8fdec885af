import {
	type BlockEditProps,
	AlignmentControl,
	BlockControls,
	HeadingLevelDropdown,
	RichText,
} from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { createBlock, getDefaultBlockName } from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, memo } from 'react';
import { useHeadingAnchor } from './use-heading-anchor';
import type { HeadingAttributes } from './index';

export function HeadingEdit({
	attributes,
	clientId,
	mergeBlocks,
	onReplace,
	setAttributes,
	style,
}: BlockEditProps<HeadingAttributes>): ReactNode {
	const { content, level, placeholder, textAlign } = attributes;
	const registry = useRegistry();
	const withAnchor = useHeadingAnchor({ attributes, clientId });
	return (
		<>
			<HeadingControls level={level} textAlign={textAlign} setAttributes={setAttributes} />
			<RichText
				identifier="content"
				tagName={`h${level}`}
				value={content}
				deleteEnter
				style={{ flex: 1, ...style }}
				onChange={(value) => setAttributes(withAnchor(value))}
				onSplit={(part, keepsIdentity) => {
					// The attributes are read from the store: the anchor changes with every letter, but the
					// view isn't rendered for every letter.
					const latest = registry.select(store).getBlockAttributes(clientId);
					const block =
						keepsIdentity || part
							? createBlock('core/heading', { ...latest, content: part })
							: createBlock(getDefaultBlockName() ?? 'core/heading');
					return keepsIdentity ? { ...block, clientId } : block;
				}}
				onMerge={mergeBlocks}
				onReplace={onReplace}
				onRemove={onReplace && (() => onReplace([]))}
				placeholder={placeholder || __('Heading')}
				textAlign={textAlign}
			/>
		</>
	);
}

/** The heading's toolbar, a component of its own, so that typing doesn't render it. */
const HeadingControls = memo(function HeadingControls({
	level,
	textAlign,
	setAttributes,
}: Pick<BlockEditProps<HeadingAttributes>, 'setAttributes'> & {
	level: number;
	textAlign?: string;
}): ReactNode {
	return (
		<BlockControls group="block">
			<HeadingLevelDropdown value={level} onChange={(value) => setAttributes({ level: value })} />
			<AlignmentControl
				value={textAlign}
				onChange={(value) => setAttributes({ textAlign: value })}
			/>
		</BlockControls>
	);
});
