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

/**
 * Returns the attributes that were read from the block's HTML. Those from its comment are left out, as no
 * HTML filter has checked them.
 */
function readSourced({ name, attributes }: Block): BlockAttributeValues {
	const schemas = getBlockType(name)?.attributes ?? {};
	const isSourced = ([key]: [string, unknown]) => schemas[key]?.source !== undefined;
	return Object.fromEntries(Object.entries(attributes).filter(isSourced));
}

/** Returns the HTML of the block that readers of the post see already, without its inner blocks. */
function writeSeen(block: Block): string {
	try {
		return getSaveContent(block.name, block.isValid ? block.attributes : readSourced(block));
	} catch {
		return '';
	}
}

/**
 * Escapes the tags in elements such as `textarea`, whose content isn't read as markup. So they don't count as
 * markup that the page contained already.
 */
const spellOutClosed: NodeFilter = (node) => {
	if (isElement(node) && CLOSED.has(node.localName.toLowerCase())) {
		node.textContent = node.innerHTML.replaceAll('<', '\\u003c');
	}
};

/** Parses the HTML as a browser does, for which elements such as `textarea` contain nothing but text. */
function readPage(html: string): HtmlElement {
	const body = createBody(html);
	deepFilterNodes(body, [spellOutClosed]);
	return body;
}

const findTags = (html: string): string[] => html.toLowerCase().match(/<[a-z][^\s/>]*/g) ?? [];

/**
 * Whether our parser found everything that a browser may take for a tag, as an element or in an attribute's
 * value.
 */
function isReadWhole(html: string): boolean {
	const spellOut = (tag: string) => tag.replaceAll('&lt;', '<');
	const read = findTags(createBody(html).innerHTML.replace(/<[^>]*>/g, spellOut));
	let at = 0;
	return findTags(html).every((tag) => (at = read.indexOf(tag, at) + 1) > 0);
}

const MARK = 'x-mark';

/**
 * Whether the HTML contains exactly this text, and the text never begins or ends within a tag or within an
 * element such as `textarea`, whose content isn't read as markup.
 */
function isWrittenOut(html: string, text: string): boolean {
	if (!html.includes(text) || html.includes(MARK) || text.endsWith('<')) return false;
	const mark = `<${MARK}></${MARK}>`;
	const around = html.split(text);
	const body = readPage(around.join(mark + text + mark));
	return body.querySelectorAll(MARK).length === 2 * (around.length - 1);
}

/** Returns tests for what the HTML does by itself already: for its addresses, its styles and its markup. */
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
		// A picture from a style counts as well: nothing can run in a picture, not even in an SVG drawing.
		hasAddress: (text) => addresses.has(text) || (text.startsWith('data:image/') && hasStyle(text)),
		hasStyle,
		hasMarkup: (text) =>
			(isReadWhole(text) && markup.includes(tidy(text))) || isWrittenOut(html, text),
	};
}

/**
 * Whether the setting changes the block's saved HTML, either with the other settings as they are or with
 * harmless ones.
 */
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

/**
 * Whether the block's HTML contains the attribute as markup, rather than as the value of an HTML attribute or
 * as plain text.
 */
const isText = ({ attributes }: BlockType, key: string): boolean =>
	/^(?:html|raw|rich-text)$/.test(attributes[key]?.source ?? '');

/**
 * Returns the attributes without values that would let the block's HTML do something that it didn't do
 * before, according to `acting`. Attributes for which `isKept` returns true stay in any case.
 */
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
 * Disarms blocks that were made from other blocks (`origins`) or from HTML (`html`). They may only do by
 * themselves what that HTML did already. All values that weren't HTML before, as those in a block's comment
 * or in a site's answer, are disarmed. `didAct` returns true for values that acted before in another form.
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
		// An invalid block is saved as it was read, so its attributes write nothing new.
		if (!type || !block.isValid) return kept;
		const disarmed = disarmWritten(type, attributes, acting, (key) =>
			isMoved(name, key, attributes[key]),
		);
		const harmless =
			disarmed === attributes
				? kept
				: { ...block, attributes: sanitizeAttributes(type, disarmed), innerBlocks };
		// The block gets `originalContent`, which marks it as read rather than new. Its hidden values came
		// with that HTML, so they must not count as the user's own when a later change shows them.
		return harmless.originalContent === undefined && hidesActing(harmless)
			? { ...harmless, originalContent: html }
			: harmless;
	});
}

/**
 * Whether any of these values would do something by itself if it became markup, such as run code or load a
 * file.
 */
export const holdsActing = (
	values: BlockAttributeValues,
	schemas?: BlockAttributeSchemas,
): boolean => disarmRecord(values, dropWhatActs, undefined, schemas) !== values;

/**
 * Whether a block has a value that would do something by itself if it became markup. Attributes that are
 * markup already don't count.
 */
export function hidesActing(
	{ name, attributes }: Pick<Block, 'name' | 'attributes'>,
	type = getBlockType(name),
): boolean {
	const settings = Object.entries(attributes).filter(([key]) => !type || !isText(type, key));
	return holdsActing(Object.fromEntries(settings), type?.attributes);
}

/** Whether the text is one of the settings' values, at any depth. */
const holdsText = (value: unknown, text: string): boolean =>
	typeof value === 'object' && value !== null && !(value instanceof RichTextData)
		? Object.values(value).some((entry) => holdsText(entry, text))
		: String(value) === text;

const countActing = (html: string): number =>
	readPage(html).querySelectorAll('*').filter(dropWhatActs).length;

/**
 * Returns the part of the block's saved HTML that depends on this text in its settings, and whether that part
 * acts by itself. Returns undefined if the block can't be saved.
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
 * Whether markup in a block's new settings may stay active. Markup that the stored post didn't contain comes
 * from the user, and may. Markup from the stored post may only go on doing what it did there: if no page has
 * shown it yet, anybody may have written it, even somebody whose HTML the site filters, as such filters don't
 * look into a block's comment.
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
 * Returns the block's attributes with the changes. A change may let the block write values that only its
 * comment contained before. These are disarmed, while everything that the block's HTML did already stays.
 */
export function changeAttributes(
	block: Block,
	changes: BlockAttributeValues,
): BlockAttributeValues {
	const before = block.attributes;
	const type = getBlockType(block.name);
	const attributes = applyChanges(type, before, changes);
	if (!type || !block.isValid) return attributes;
	// Changing a text can't make the block save other settings, unless that fills an empty text or empties
	// it. So the check is skipped for most changes of texts, as this function runs at every key stroke.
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
