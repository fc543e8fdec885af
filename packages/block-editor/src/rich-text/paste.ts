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

/** Gives the text the formats that typing at the caret would have; of two of a kind, the pasted one stands. */
const addActiveFormats = (value: RichTextValue, active: FormatList): RichTextValue => ({
	...value,
	formats: Array.from(value.formats, (own = []) => [
		...active.map((format) => own.find(({ type }) => type === format.type) ?? format),
		...own.filter((format) => !active.some(({ type }) => type === format.type)),
	]),
});

/** The text without links and the like: within a link or a button, they would end the element around them. */
function removeInteractiveFormats(value: RichTextValue): RichTextValue {
	const { getFormatType } = select(richTextStore);
	const isPassive = ({ type }: RichTextFormat) =>
		!INTERACTIVE_TAGS.has(getFormatType(type)?.tagName ?? type);
	return { ...value, formats: Array.from(value.formats, (list) => list?.filter(isPassive)) };
}

/** Images of pasted files, as HTML. */
export const filePasteHandler = (files: readonly string[]): string =>
	files.map((url) => `<img src="${escapeAttribute(url)}">`).join('');

export function createLinkInParagraph(url: string, onReplace: ReplaceBlock): void {
	const link = `<a href="${escapeAttribute(url)}">${escapeHTML(url)}</a>`;
	onReplace([createBlock('core/paragraph', { content: link })], 0, -1);
}

const readText = (html: string): string =>
	getTextContent(create({ html: pasteHandler({ HTML: html, mode: 'INLINE' }) as string }));

/** The blocks or the text that was pasted, if the editor itself has copied it: that comes back whole. */
export function readOwn(html: string): Block[] | string | undefined {
	const markup = readOwnMarkup(html);
	if (!markup?.startsWith('<!-- vt:')) return markup;
	// Another tab may have copied them, whose files are on their way there.
	return keepOnlyFiles(parse(markup), [...allowed]);
}

/** Puts what was pasted into the text, or among the blocks around it. */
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
		// Some apps put nothing but HTML on the clipboard.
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
	if (typeof content === 'string') {
		const text = create({ html: content });
		const fitting = props.withoutInteractiveFormatting ? removeInteractiveFormats(text) : text;
		const pasted = addActiveFormats(fitting, activeFormats);
		onChange({ ...insert(value, pasted), activeFormats });
		return;
	}
	if (content.length === 0) {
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
	// A web page may name any file of the phone.
	replaceOrSplit(keepOnlyFiles(content, files));
}

/**
 * Puts the caret behind the last text of the selected block when that has its texts in inner blocks, as a
 * list or a quote does: so that one can write on after pasting these, too.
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
	// A picture or a film has no such text: then the block that was pasted stays selected.
	if (isText(last)) {
		registry.dispatch(store).selectBlock(last, -1);
	}
}
