import { createBody, isElement } from '@veltrane/html';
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
import { getSaveContent } from '../serialize/save';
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
	const body = createBody(around.join(mark + text + mark));
	deepFilterNodes(body, [spellOutClosed]);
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
 * of these didn't do. All else that was a value, in a comment or in an answer, passes the rule for pasted texts.
 * Only in a block that is still the same one, markup in settings is of those who write the post.
 */
export function disarmMade(
	made: readonly Block[],
	origins: readonly Block[],
	html = flattenBlocks(origins).map(writeSeen).join('\n'),
	areSettingsOwn = false,
): Block[] {
	const seen = readActing(html);
	const hasMarkup = (text: string, isSetting: boolean) =>
		(areSettingsOwn && isSetting) || seen.hasMarkup(text, isSetting);
	const acting = { ...seen, hasMarkup };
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
		return disarmed === attributes
			? kept
			: { ...block, attributes: sanitizeAttributes(type, disarmed), innerBlocks };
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
	// Markup is of those who write the post, whether it shows just now or not: it may be the code of a map.
	const acting = { ...readActing(writeSeen(block)), hasMarkup: () => true };
	return disarmWritten(type, attributes, acting, (key) => isText(type, key));
}
