import '@veltrane/format-library';
import { BlockEdit, BlockEditorProvider, type BlockEditProps, store } from '@veltrane/block-editor';
import { useBlockEditorAutocompleteProps } from '@veltrane/block-editor/browser';
import { registerCoreBlocks } from '@veltrane/block-library';
import { type Block, createBlock, registerBlockType, serialize } from '@veltrane/blocks';
import { KitProvider, __experimentalVStack as VStack } from '@veltrane/components/browser';
import { useMergeRefs } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __unstableUseRichText as useRichText } from '@veltrane/rich-text/browser';
import { useState } from 'react';

const LINE = 'preview/line';

/**
 * A block whose text is a plain element of the page, and which connects the completions to this element
 * itself.
 */
function Line({ attributes, clientId }: BlockEditProps<{ content: string }>) {
	const { replaceBlocks, selectBlock, updateBlockAttributes } = useDispatch(store);
	const [[selectionStart, selectionEnd], setSelection] = useState<(number | undefined)[]>([]);
	const text = useRichText({
		value: attributes.content,
		selectionStart,
		selectionEnd,
		onSelectionChange: (...range) => setSelection(range),
		onChange: (content) => updateBlockAttributes(clientId, { content }),
	});
	const { ref, children, ...aria } = {
		children: null,
		...useBlockEditorAutocompleteProps({
			record: text.value,
			onChange: text.onChange,
			onReplace: (blocks) => replaceBlocks(clientId, blocks),
		}),
	};
	return (
		<>
			<div
				{...aria}
				ref={useMergeRefs<HTMLElement>([text.ref, ref])}
				contentEditable
				role="textbox"
				aria-label="Line"
				style={{ padding: 12, border: '1px solid var(--kit-frame)' }}
				onFocus={() => void selectBlock(clientId)}
			/>
			{children}
		</>
	);
}

registerCoreBlocks();
registerBlockType(LINE, {
	title: 'Line',
	category: 'text',
	attributes: { content: { type: 'string', default: '' } },
	supports: { __experimentalSlashInserter: true },
	edit: Line,
	save: () => null,
});

function Lines() {
	const blocks = useSelect((select) => select(store).getBlocks(), []);
	return blocks.map(
		(block) => block.name === LINE && <BlockEdit key={block.clientId} {...block} />,
	);
}

const settings = {};

/** Two lines of text with the editor's completions, above the HTML of the post that they produce. */
export function CompletedText() {
	const [blocks, setBlocks] = useState<Block[]>(() => [createBlock(LINE), createBlock(LINE)]);
	return (
		<KitProvider>
			<VStack spacing={4} style={{ padding: 24 }}>
				<p>Type / for a block, or [[ for a link to a post.</p>
				<BlockEditorProvider
					value={blocks}
					onInput={setBlocks}
					onChange={setBlocks}
					settings={settings}
				>
					<Lines />
				</BlockEditorProvider>
				<output style={{ whiteSpace: 'pre-wrap' }}>{serialize(blocks)}</output>
			</VStack>
		</KitProvider>
	);
}
