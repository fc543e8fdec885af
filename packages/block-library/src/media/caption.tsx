import { BlockControls, RichText, type RichTextProps } from '@veltrane/block-editor';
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

/** Whatever else a text takes goes to the text. */
interface CaptionProps extends Omit<RichTextProps, 'value' | 'onChange' | 'ref'> {
	attributes: BlockAttributeValues;
	setAttributes: (attributes: BlockAttributeValues) => void;
	/** The attribute that holds the text. */
	attributeKey?: string;
	isSelected?: boolean;
	/** Absent where nothing may be inserted after the block. */
	insertBlocksAfter?: (blocks: Block[]) => void;
	/** What a screen reader calls the text. */
	label?: string;
	showToolbarButton?: boolean;
	addLabel?: string;
	removeLabel?: string;
	icon?: IconSource;
}

/** A line of a block that is there when somebody wants it: a button in the toolbar adds it and takes it away. */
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
	const [isShown, setIsShown] = useIsShown(isEmpty, isSelected);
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
				<BlockControls group="block">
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

/** A text that comes from elsewhere shows itself, and an empty one goes with the selection. */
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
