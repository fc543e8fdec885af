import { type HtmlElement, createBody, isElement } from '@veltrane/html';
import { RichTextData, findEdit } from '@veltrane/rich-text';
import { readSavedAttribute } from '../attributes/matchers';
import { sanitizeAttributes } from '../attributes/sanitize';
import { applyChanges } from '../attributes/undeclared';
import { flattenBlocks, rebuildBlocks } from '../creation/every-block';
import {
	type NodeFilter,
	deepFilterHTML,
	deepFilterNodes,
	dropComments,
} from '../raw-handling/filters';
import { getBlockType } from '../registration/registry';
import { blocksReadWith } from '../serialize/post-source';
import { getSaveContent, saveWith } from '../serialize/save';
import type { Block, BlockAttributeSchemas, BlockAttributeValues, BlockType } from '../types';
import { CLOSED, HOLDS_ADDRESS, dropWhatActs } from './elements';
import { type Acting, disarmAttributes, disarmRecord } from './settings';

/** What stood in a block's HTML, rather than in its comment, where no filter of HTML has seen it. */
function readSourced({ name, attributes }: Block): BlockAttributeValues {
	const schemas = getBlockType(name)?.attributes ?? {};
	const isSourced = ([key]: [string, unknown]) => schemas[key]?.source !== undefined;
	return Object.fromEntries(Object.entries(attributes).filter(isSourced));
}

/** The HTML that readers see of a block already, without its inner blocks. */
function writeSeen(block: Block): string {
	try {
		return getSaveContent(block.name, block.isValid ? block.attributes : readSourced(block));
	} catch {
		return '';
	}
}

/** What is no markup where it stands vouches for none elsewhere. */
const spellOutClosed: NodeFilter = (node) => {
	if (isElement(node) && CLOSED.has(node.localName.toLowerCase())) {
		node.textContent = node.innerHTML.replaceAll('<', '\\u003c');
	}
};

/** The HTML as a browser reads it, in which closed elements hold nothing but text. */
function readPage(html: string): HtmlElement {
	const body = createBody(html);
	deepFilterNodes(body, [spellOutClosed]);
	return body;
}

const findTags = (html: string): string[] => html.toLowerCase().match(/<[a-z][^\s/>]*/g) ?? [];

/** Whether our reader has an element for all that a browser may take for a tag, or a tag that holds it in quotes. */
function isReadWhole(html: string): boolean {
	const spellOut = (tag: string) => tag.replaceAll('&lt;', '<');
	const read = findTags(createBody(html).innerHTML.replace(/<[^>]*>/g, spellOut));
	let at = 0;
	return findTags(html).every((tag) => (at = read.indexOf(tag, at) + 1) > 0);
}

const MARK = 'x-mark';

/** Whether the text stands in the HTML letter by letter, and neither begins nor ends within a tag or what is no markup. */
function isWrittenOut(html: string, text: string): boolean {
	if (!html.includes(text) || html.includes(MARK) || text.endsWith('<')) return false;
	const mark = `<${MARK}></${MARK}>`;
	const around = html.split(text);
	const body = readPage(around.join(mark + text + mark));
	return body.querySelectorAll(MARK).length === 2 * (around.length - 1);
}

/** What the HTML does by itself. */
function readActing(html: string): Acting {
	const tidy = (text: string) => deepFilterHTML(text, [dropComments, spellOutClosed]);
	const markup = tidy(html);
	const addresses = new Set<string>();
	const styles: string[] = [];
	for (const element of createBody(markup).querySelectorAll('*')) {
		styles.push(element.getAttribute('style') ?? '');
		for (const { name } of element.attributes) {
			if (HOLDS_ADDRESS.test(name)) addresses.add(readSavedAttribute(element, name)!);
		}
	}
	const hasStyle = (text: string) => styles.some((style) => style.includes(text));
	return {
		// Nothing runs in a picture, be it a drawing, and be it painted by a style.
		hasAddress: (text) => addresses.has(text) || (text.startsWith('data:image/') && hasStyle(text)),
		hasStyle,
		hasMarkup: (text) =>
			(isReadWhole(text) && markup.includes(tidy(text))) || isWrittenOut(html, text),
	};
}

/** Whether the setting shows in the block's HTML, with the others as they are or once those are harmless. */
function isWritten(
	type: BlockType,
	attributes: BlockAttributeValues,
	harmless: BlockAttributeValues,
	key: string,
): boolean {
	const differs = (one: BlockAttributeValues, other: BlockAttributeValues) =>
		getSaveContent(type, one) !== getSaveContent(type, { ...one, [key]: other[key] });
	try {
		return differs(attributes, harmless) || differs(harmless, attributes);
	} catch {
		return true;
	}
}

/** Whether a block's HTML holds the setting as markup, rather than in the place of a value. */
const isText = ({ attributes }: BlockType, key: string): boolean =>
	/^(?:html|raw|rich-text)$/.test(attributes[key]?.source ?? '');

/** The attributes without what the block would write and the HTML didn't do; `isKept` tells which stay in any case. */
function disarmWritten(
	type: BlockType,
	attributes: BlockAttributeValues,
	acting: Acting,
	isKept: (key: string) => boolean,
): BlockAttributeValues {
	const harmless = disarmAttributes(type.name, attributes, dropWhatActs, acting);
	const changed = Object.keys(attributes).filter(
		(key) =>
			harmless[key] !== attributes[key] &&
			!isKept(key) &&
			isWritten(type, attributes, harmless, key),
	);
	if (changed.length === 0) return attributes;
	const disarmed = { ...attributes };
	for (const key of changed) disarmed[key] = harmless[key] ?? type.attributes[key]?.default;
	return disarmed;
}

/**
 * Blocks that were made of others, or of HTML: none of them writes anything that acts by itself which the HTML
 * of these didn't do. All else that was a value, in a comment or in an answer, passes the rule for pasted texts;
 * `didAct` tells of values that acted in another form.
 */
export function disarmMade(
	made: readonly Block[],
	origins: readonly Block[],
	html = flattenBlocks(origins).map(writeSeen).join('\n'),
	didAct: (text: string) => boolean = () => false,
): Block[] {
	const seen = readActing(html);
	const acting = { ...seen, hasMarkup: (text: string) => seen.hasMarkup(text) || didAct(text) };
	const all = flattenBlocks(origins).filter(({ isValid }) => isValid);
	const isMoved = (name: string, key: string, value: unknown): boolean =>
		all.some((one) => one.name === name && one.attributes[key] === value);

	return rebuildBlocks(made, (block, innerBlocks) => {
		const { name, attributes } = block;
		const type = getBlockType(name);
		const isSame = innerBlocks.every((inner, index) => inner === block.innerBlocks[index]);
		const kept = isSame ? block : { ...block, innerBlocks };
		// A damaged block is written as it came.
		if (!type || !block.isValid) return kept;
		const disarmed = disarmWritten(type, attributes, acting, (key) =>
			isMoved(name, key, attributes[key]),
		);
		const harmless =
			disarmed === attributes
				? kept
				: { ...block, attributes: sanitizeAttributes(type, disarmed), innerBlocks };
		// It is no new block: whatever it hides came with that HTML.
		return harmless.originalContent === undefined && hidesActing(harmless)
			? { ...harmless, originalContent: html }
			: harmless;
	});
}

/** Whether any of these values would act if it became markup. */
export const holdsActing = (
	values: BlockAttributeValues,
	schemas?: BlockAttributeSchemas,
): boolean => disarmRecord(values, dropWhatActs, undefined, schemas) !== values;

/** Whether a block has such a value besides its texts. */
export function hidesActing(
	{ name, attributes }: Pick<Block, 'name' | 'attributes'>,
	type = getBlockType(name),
): boolean {
	const settings = Object.entries(attributes).filter(([key]) => !type || !isText(type, key));
	return holdsActing(Object.fromEntries(settings), type?.attributes);
}

/** Whether the settings say this text anywhere. */
const holdsText = (value: unknown, text: string): boolean =>
	typeof value === 'object' && value !== null && !(value instanceof RichTextData)
		? Object.values(value).some((entry) => holdsText(entry, text))
		: String(value) === text;

const countActing = (html: string): number =>
	readPage(html).querySelectorAll('*').filter(dropWhatActs).length;

/**
 * What a block writes because its settings say this text, whatever it makes of that, and whether anything acts by
 * itself for it; nothing where the block can't be asked.
 */
export function findTrace(
	type: string | BlockType,
	attributes: BlockAttributeValues,
	text: string,
): { html: string; acts: boolean } | undefined {
	try {
		const saved = saveWith(type, attributes, text, text);
		const without = saveWith(type, attributes, text, 'x');
		const html = findEdit(without, saved).text;
		return { html, acts: html !== '' && countActing(saved) > countActing(without) };
	} catch {
		return undefined;
	}
}

/**
 * Whether markup in a block's settings is of those who write the post, and may act. It is when they set it, shown or
 * not, since the post was read: then the post came without it. What it came with may go on with what it did there.
 * What no page showed yet may be anybody's: who wrote it had perhaps no right to more than a comment.
 */
function isOwnMarkup(block: Block, attributes: BlockAttributeValues, text: string): boolean {
	if (!holdsText(block.attributes, text)) return true;
	const goesOn = (one: Block) => {
		const last = findTrace(one.name, one.attributes, text);
		if (!last || last.acts) return last !== undefined;
		const next = findTrace(block.name, attributes, text);
		return last.html === next?.html && !next.acts;
	};
	if (goesOn(block)) return true;
	const holders = blocksReadWith(block).filter((one) => holdsText(one.attributes, text));
	return holders.length === 0 || holders.some(goesOn);
}

const isBlank = (text: unknown): boolean => !String(text ?? '');

/**
 * The block's attributes with the changes. These may have it write what its comment alone held: that is disarmed,
 * while all that its HTML did already stays.
 */
export function changeAttributes(
	block: Block,
	changes: BlockAttributeValues,
): BlockAttributeValues {
	const before = block.attributes;
	const type = getBlockType(block.name);
	const attributes = applyChanges(type, before, changes);
	if (!type || !block.isValid) return attributes;
	// A text that goes on shows nothing but itself, and each key stroke comes by here.
	const isTyped = Object.keys(changes).every(
		(key) =>
			(isText(type, key) || type.attributes[key]?.source === 'query') &&
			isBlank(before[key]) === isBlank(changes[key]),
	);
	if (isTyped || !hidesActing({ ...block, attributes })) return attributes;
	const hasMarkup = (text: string) => isOwnMarkup(block, attributes, text);
	const acting = { ...readActing(writeSeen(block)), hasMarkup };
	return disarmWritten(type, attributes, acting, (key) => isText(type, key));
}
