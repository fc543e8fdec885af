import {
	BlockControls,
	type BlockEditProps,
	InnerBlocks,
	type InnerBlocksOptions,
	JustifyContentControl,
	store,
} from '@veltrane/block-editor';
import { type SupportAttributes, createBlock } from '@veltrane/blocks';
import { useDebounce } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { metadata } from './index';

const SIDES = ['left', 'center', 'right'] as const;

/** Several taps within this time, in milliseconds, add only one button. */
const ADD_DELAY = 200;

const row: InnerBlocksOptions = {
	template: [['core/button']],
	templateInsertUpdatesSelection: true,
	orientation: 'horizontal',
	layout: { type: 'default', alignments: [] },
	marginHorizontal: 6,
	marginVertical: 6,
};

export function ButtonsEdit({
	attributes,
	blockWidth,
	clientId,
	isSelected,
	onRemove,
	setAttributes,
	__unstableLayoutClassNames,
}: BlockEditProps<SupportAttributes>): ReactNode {
	const { insertBlock } = useDispatch(store);
	const { hasOneButton, isButtonSelected } = useSelect(
		(select) => ({
			hasOneButton: select(store).getBlockCount(clientId) === 1,
			isButtonSelected: select(store).hasSelectedInnerBlock(clientId),
		}),
		[clientId],
	);
	const addButton = useDebounce(
		() => insertBlock(createBlock('core/button'), undefined, clientId),
		ADD_DELAY,
	);
	const renderAddButton = () => (
		<InnerBlocks.ButtonBlockAppender isFloating onAddBlock={addButton} />
	);

	const layout: NonNullable<SupportAttributes['layout']> =
		attributes.layout ?? metadata.supports.layout.default;
	const side = SIDES.find((each) => each === layout.justifyContent);
	return (
		<>
			{isSelected && !__unstableLayoutClassNames && (
				<BlockControls group="block">
					<JustifyContentControl
						allowedControls={SIDES}
						value={side}
						onChange={(justifyContent) => setAttributes({ layout: { ...layout, justifyContent } })}
					/>
				</BlockControls>
			)}
			<InnerBlocks
				{...row}
				blockWidth={blockWidth}
				parentWidth={blockWidth}
				horizontalAlignment={side}
				renderFooterAppender={isSelected || isButtonSelected ? renderAddButton : undefined}
				onDeleteBlock={hasOneButton ? onRemove : undefined}
			/>
		</>
	);
}
