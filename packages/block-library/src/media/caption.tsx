import {
	BlockControls,
	RichText,
	type RichTextProps,
	mayDisplayParentControlsKey,
	useBlockEditContext,
} from '@veltrane/block-editor';
import {
	type Block,
	type BlockAttributeValues,
	createBlock,
	getDefaultBlockName,
} from '@veltrane/blocks';
import { type IconSource, ToolbarButton } from '@veltrane/components';
import type { MarquetView } from '@veltrane/host/marquet';
import { __ } from '@veltrane/i18n';
import { caption as captionIcon } from '@veltrane/icons';
import { type ReactNode, useCallback, useState } from 'react';

/** The remaining props are passed to the text field. */
interface CaptionProps extends Omit<RichTextProps, 'value' | 'onChange' | 'ref'> {
	attributes: BlockAttributeValues;
	setAttributes: (attributes: BlockAttributeValues) => void;
	/** The attribute that contains the text. */
	attributeKey?: string;
	isSelected?: boolean;
	/** Undefined if nothing can be inserted after the block. */
	insertBlocksAfter?: (blocks: Block[]) => void;
	/** The name of the text field for screen readers. */
	label?: string;
	showToolbarButton?: boolean;
	addLabel?: string;
	removeLabel?: string;
	icon?: IconSource;
}

/** An optional text of a block, such as its caption. A button in the toolbar adds and removes it. */
export function Caption({
	attributes,
	setAttributes,
	attributeKey = 'caption',
	isSelected = false,
	insertBlocksAfter,
	placeholder = __('Add caption'),
	label = __('Caption text'),
	showToolbarButton = true,
	addLabel = __('Add caption'),
	removeLabel = __('Remove caption'),
	icon = captionIcon,
	...text
}: CaptionProps): ReactNode {
	const value = attributes[attributeKey];
	const isEmpty = RichText.isEmpty(value);
	// The button is then also in the toolbar of the texts in the block.
	const { [mayDisplayParentControlsKey]: isTextSelected = false } = useBlockEditContext();
	const [isShown, setIsShown] = useIsShown(isEmpty, isSelected || isTextSelected);
	const focusWhenEmpty = useCallback(
		(view: MarquetView | null) => {
			if (isEmpty) {
				view?.focus();
			}
		},
		[isEmpty],
	);
	const toggle = () => {
		setIsShown(!isShown);
		if (isShown && !isEmpty) {
			setAttributes({ [attributeKey]: undefined });
		}
	};
	return (
		<>
			{showToolbarButton && (
				<BlockControls group="block" __experimentalShareWithChildBlocks>
					<ToolbarButton
						icon={icon}
						title={isShown ? removeLabel : addLabel}
						isActive={isShown}
						onClick={toggle}
					/>
				</BlockControls>
			)}
			{isShown && (
				<RichText
					ref={focusWhenEmpty}
					identifier={attributeKey}
					tagName="figcaption"
					accessibilityLabel={label}
					placeholder={placeholder}
					value={value}
					onChange={(html) => setAttributes({ [attributeKey]: html })}
					__unstableOnSplitAtEnd={() => insertBlocksAfter?.([createBlock(getDefaultBlockName()!)])}
					{...text}
				/>
			)}
		</>
	);
}

/**
 * Returns whether the text is shown. A text that appears without the button, as after undo, is shown at once.
 * An empty text is hidden when the block is deselected.
 */
function useIsShown(isEmpty: boolean, isSelected: boolean) {
	const [isShown, setIsShown] = useState(!isEmpty);
	const [wasEmpty, setWasEmpty] = useState(isEmpty);
	const isNeeded = isEmpty ? isShown && isSelected : isShown || wasEmpty;
	if (wasEmpty !== isEmpty) {
		setWasEmpty(isEmpty);
	}
	if (isNeeded !== isShown) {
		setIsShown(isNeeded);
	}
	return [isNeeded, setIsShown] as const;
}
