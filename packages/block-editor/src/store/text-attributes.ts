import { type Block, getBlockType } from '@veltrane/blocks';
import { RichTextData, type RichTextValue, create, toHTMLString } from '@veltrane/rich-text';
import type { Attributes } from './state/block-tree';

/** The block that a text belongs to. Its type tells whether white space is preserved in the text. */
type Holder = Pick<Block, 'name' | 'attributes'>;

const preservesWhiteSpace = ({ name }: Holder, key: string): boolean | undefined =>
	getBlockType(name)?.attributes[key]?.__unstablePreserveWhiteSpace;

/** Reads one of a block's rich texts, which the block holds as HTML or as `RichTextData`. */
export function readText(block: Holder, key: string): RichTextValue {
	const value: unknown = block.attributes[key];
	return create({
		html: value instanceof RichTextData ? value : String(value ?? ''),
		preserveWhiteSpace: preservesWhiteSpace(block, key),
	});
}

/** Returns the block's attributes with `change` applied to one of its texts. */
export function changeText(
	block: Holder,
	key: string,
	change: (text: RichTextValue) => RichTextValue,
): Attributes {
	const { attributes } = block;
	const preserveWhiteSpace = preservesWhiteSpace(block, key);
	const html = toHTMLString({ value: change(readText(block, key)), preserveWhiteSpace });
	const isData = attributes[key] instanceof RichTextData;
	return {
		...attributes,
		[key]: isData
			? RichTextData.fromHTMLElement({ innerHTML: html }, { preserveWhiteSpace })
			: html,
	};
}
