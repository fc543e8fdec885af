import { type Block, createBlock, getBlockType, parse, pasteHandler } from '@veltrane/blocks';
import { readOwnMarkup } from '@veltrane/components/plain';
import { type Registry, select } from '@veltrane/data';
import { escapeAttribute, escapeHTML } from '@veltrane/markup';
import {
	type FormatList,
	type RichTextFormat,
	type RichTextValue,
	create,
	getTextContent,
	insert,
	isEmpty,
	store as richTextStore,
} from '@veltrane/rich-text';
import { isURL } from '@veltrane/url';
import { keepOnlyFiles } from '../media/uploads/local-files';
import { allowed, takeFromPaste } from '../media/uploads/phone-files';
import { store } from '../store';
import type { EmbedHandlerPickerHandle } from './embed-handler-picker';
import { INTERACTIVE_TAGS } from './formats/use-format-types';
import type { PasteEvent } from './native/types';
import { describePasted, splitBlock } from './split';
import type { ReplaceBlock, RichTextProps } from './types';

/**
 * Adds the formats that a letter typed at the caret would get to a pasted text. If the pasted text already
 * has a format of the same type, it keeps its own.
 */
const addActiveFormats = (value: RichTextValue, active: FormatList): RichTextValue => ({
	...value,
	formats: Array.from(value.formats, (own = []) => [
		...active.map((format) => own.find(({ type }) => type === format.type) ?? format),
		...own.filter((format) => !active.some(({ type }) => type === format.type)),
	]),
});

/**
 * Removes links and other interactive formats: if the text is pasted into a link or a button, they would end
 * this element.
 */
function removeInteractiveFormats(value: RichTextValue): RichTextValue {
	const { getFormatType } = select(richTextStore);
	const isPassive = ({ type }: RichTextFormat) =>
		!INTERACTIVE_TAGS.has(getFormatType(type)?.tagName ?? type);
	return { ...value, formats: Array.from(value.formats, (list) => list?.filter(isPassive)) };
}

/** Returns the HTML of an image for each pasted file. */
export const filePasteHandler = (files: readonly string[]): string =>
	files.map((url) => `<img src="${escapeAttribute(url)}">`).join('');

export function createLinkInParagraph(url: string, onReplace: ReplaceBlock): void {
	const link = `<a href="${escapeAttribute(url)}">${escapeHTML(url)}</a>`;
	onReplace([createBlock('core/paragraph', { content: link })], 0, -1);
}

const readText = (html: string): string =>
	getTextContent(create({ html: pasteHandler({ HTML: html, mode: 'INLINE' }) as string }));

/** If the pasted HTML was copied in this editor, returns its blocks or its text without any loss. */
export function readOwn(html: string): Block[] | string | undefined {
	const markup = readOwnMarkup(html);
	if (!markup?.startsWith('<!-- vt:')) return markup;
	// The blocks may come from another tab, which is still uploading their files. Such files are removed
	// here.
	return keepOnlyFiles(parse(markup), [...allowed]);
}

/**
 * Inserts pasted content into the text or, if it consists of blocks, in place of the block or between its
 * halves.
 */
export function handlePaste(
	event: PasteEvent,
	props: Partial<RichTextProps>,
	embedPicker?: EmbedHandlerPickerHandle | null,
): void {
	const { value, onChange, html, plainText, files, activeFormats } = event;
	const { onReplace, onSplit, __unstableEmbedURLOnPaste: canEmbed, tagName } = props;
	files.forEach(takeFromPaste);
	const insertText = (text: string) => onChange(insert(value, create({ text })));
	const replaceOrSplit = (blocks: Block[]) => {
		if (onReplace && isEmpty(value)) {
			onReplace(blocks, blocks.length - 1, -1, describePasted(blocks));
		} else {
			splitBlock(value, props, blocks);
		}
	};

	if (props.__unstablePastePlainText) {
		// Some apps put only HTML on the clipboard. Its text is used then.
		const text = plainText || readText(html);
		if (text) insertText(text);
		return;
	}
	if (files.length > 0 && !html) {
		console.log('Received items:', files);
		const blocks = pasteHandler({ HTML: filePasteHandler(files), mode: 'BLOCKS', tagName });
		replaceOrSplit(blocks as Block[]);
		return;
	}
	const takesBlocks = onReplace && onSplit;
	const own = readOwn(html);
	if (takesBlocks && typeof own === 'object') {
		replaceOrSplit(own);
		return;
	}
	const url = plainText.trim();
	const isLoneURL = isURL(url);
	const isEmbeddable = canEmbed && isEmpty(value) && isLoneURL;
	const content =
		typeof own === 'string' && !isLoneURL
			? own
			: pasteHandler({
					HTML: html,
					plainText,
					mode: isEmbeddable ? 'BLOCKS' : takesBlocks ? 'AUTO' : 'INLINE',
					tagName,
				});
	// Nothing that can be inserted was copied. The selected words stay.
	if (content.length === 0) return;
	if (typeof content === 'string') {
		const text = create({ html: content });
		const fitting = props.withoutInteractiveFormatting ? removeInteractiveFormats(text) : text;
		const pasted = addActiveFormats(fitting, activeFormats);
		onChange({ ...insert(value, pasted), activeFormats });
		return;
	}
	const last = content.length - 1;
	if (isLoneURL && last === 0 && content[0]!.name === 'core/embed') {
		insertText(plainText);
		if (onReplace && canEmbed && isEmpty(value)) {
			embedPicker?.presentPicker({
				createEmbed: () => onReplace(content, last, -1),
				createLink: () => createLinkInParagraph(url, onReplace),
			});
		}
		return;
	}
	// HTML copied from a web page may refer to any file on the phone. Only the files that were pasted
	// themselves are kept.
	replaceOrSplit(keepOnlyFiles(content, files));
}

/**
 * If the selected block has its texts in inner blocks, as a list or a quote does, puts the caret at the end
 * of the last of these texts. So the user can go on writing after pasting such a block.
 */
export function selectLastText(registry: Registry): void {
	const { getSelectedBlockClientId, getBlockOrder, getBlockName } = registry.select(store);
	const isText = (clientId: string) => Boolean(getBlockType(getBlockName(clientId) ?? '')?.merge);
	const selected = getSelectedBlockClientId();
	if (!selected || isText(selected)) {
		return;
	}
	let last = selected;
	for (let inner = getBlockOrder(last).at(-1); inner; inner = getBlockOrder(inner).at(-1)) {
		last = inner;
	}
	// If the last inner block is no text but a picture, for example, the pasted block stays selected.
	if (isText(last)) {
		registry.dispatch(store).selectBlock(last, -1);
	}
}
