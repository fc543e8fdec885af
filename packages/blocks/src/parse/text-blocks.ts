import { createBody, type HtmlElement } from '@veltrane/html';
import { hasFilter } from '@veltrane/hooks';
import { renderToHTML } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';
import { isValidElement, type ReactElement, type ReactNode } from 'react';

import { getBlockAttribute } from '../attributes/read';
import { getSaveElement } from '../serialize/save';
import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';

/*
 * Most blocks of a post are one element round a text with inline formats. Those of a type that have
 * the same start tag and the same comment differ in that text alone, so all else is found out once:
 * their other attributes, and whether the type saves just that element round the text. What is left
 * for each block is its text.
 */

// Only what a document would write again letter for letter counts as plain.
const TEXT = '[^<>&\\r\\0\\u00a0]*(?:&(?:amp|lt|gt|nbsp);[^<>&\\r\\0\\u00a0]*)*';
const VALUE = '[^"<>&\\r\\0\\u00a0]*(?:&(?:amp|lt|gt|nbsp|quot);[^"<>&\\r\\0\\u00a0]*)*';
const ATTRIBUTES = `(?: [a-z][a-z0-9-]*="${VALUE}")*`;
/** Elements that nest as they are written: no other element's tag ever ends or moves them. */
const INLINE =
	'(abbr|a|bdi|bdo|b|cite|code|del|dfn|em|ins|i|kbd|mark|q|samp|small|span|strong|sub|sup|s|time|u|var)';
const INNER_FORMAT = `<(?!\\2[ >])${INLINE}${ATTRIBUTES}>${TEXT}</\\3>`;
const FORMAT = `<${INLINE}${ATTRIBUTES}>${TEXT}(?:(?:<br>|${INNER_FORMAT})${TEXT})*</\\2>`;
const TEXT_BLOCK = new RegExp(
	`^<(p|h[1-6]|li|ul|ol)${ATTRIBUTES}>${TEXT}(?:(?:<br>|${FORMAT})${TEXT})*</\\1>$`,
);

/** What blocks that differ in their text alone have in common. */
interface Frame {
	attributes: BlockAttributeValues;
	/** The attribute that holds the text; none where the type has no use for it. */
	textKey?: string;
	preserveWhiteSpace?: boolean;
	/** The text as the save view writes it. */
	writeText(text: RichTextData): string;
}

/** Reads the blocks of text of one type. It is made anew for each post, since what a type saves can change. */
export class TextBlockReader {
	/** By comment and start tag. Null for blocks that have to be read one by one, undefined after a first one. */
	private readonly frames = new Map<string, Frame | null | undefined>();
	private readonly isFiltered = hasFilter('blocks.getBlockAttributes');

	constructor(private readonly type: BlockType) {}

	/** The attributes of a block that its type would save just as it is; nothing when that isn't plain to see. */
	read(html: string, commentAttributes: BlockAttributeValues): BlockAttributeValues | undefined {
		if (this.isFiltered || !TEXT_BLOCK.test(html)) return undefined;
		const insideStart = html.indexOf('>') + 1;
		const frame = this.frameOf(html.slice(0, insideStart), commentAttributes);
		if (!frame) return undefined;
		const { attributes, textKey, preserveWhiteSpace } = frame;
		const innerHTML = html.slice(insideStart, html.lastIndexOf('<'));
		if (!textKey) return innerHTML.trim() === '' ? { ...attributes } : undefined;
		const text = RichTextData.fromHTMLElement({ innerHTML }, { preserveWhiteSpace });
		return frame.writeText(text) === innerHTML ? { ...attributes, [textKey]: text } : undefined;
	}

	private frameOf(startTag: string, comment: BlockAttributeValues): Frame | null | undefined {
		const key = isEmpty(comment) ? startTag : JSON.stringify(comment) + startTag;
		let frame = this.frames.get(key);
		if (frame === undefined) {
			// A frame costs more than reading one block: only the second one like it is worth it.
			if (this.frames.has(key)) frame = createFrame(this.type, startTag, comment);
			this.frames.set(key, frame);
		}
		return frame;
	}
}

function isEmpty(record: object): boolean {
	for (const _key in record) return false;
	return true;
}

/** Stands for the text while a frame is made. */
const SAMPLE = 'any text';

function createFrame(
	type: BlockType,
	startTag: string,
	commentAttributes: BlockAttributeValues,
): Frame | null {
	const endTag = `</${/\w+/.exec(startTag)![0]}>`;
	const body = createBody(startTag + SAMPLE + endTag);
	const { text, isRead } = createUnreadText();
	const attributes: BlockAttributeValues = {};
	let textKey: string | undefined;
	for (const [key, schema] of Object.entries(type.attributes)) {
		if (!isSureOfRoot(schema, body)) return null;
		let value = getBlockAttribute(key, schema, body, commentAttributes, '');
		if (schema.source === 'rich-text' && value instanceof RichTextData) {
			if (textKey) return null;
			textKey = key;
			value = text;
		} else if (value === SAMPLE) {
			return null;
		}
		if (value !== undefined) attributes[key] = value;
	}

	try {
		const element = getSaveElement(type, attributes);
		const holders: Holder[] = [];
		const saved = renderToHTML(textKey ? withSample(element, text, holders) : element);
		const [holder] = holders;
		const inside = textKey ? SAMPLE : '';
		if (saved !== startTag + inside + endTag || holders.length > 1) return null;
		const writeText = (value: RichTextData) =>
			renderToHTML({ ...holder!.element, props: { ...holder!.props, [holder!.prop]: value } });
		if (textKey && writeText(RichTextData.fromHTMLString(SAMPLE)) !== SAMPLE) return null;
		const preserveWhiteSpace = type.attributes[textKey ?? '']?.__unstablePreserveWhiteSpace;
		// A save view that looked into the text may save another one differently.
		return isRead() ? null : { attributes, textKey, preserveWhiteSpace, writeText };
	} catch {
		return null;
	}
}

/** Whether the attribute is read from the block's one element, whatever that holds. */
function isSureOfRoot({ source, selector, multiline }: BlockAttributeSchema, body: HtmlElement) {
	if (!source) return true;
	const isKnown = ['attribute', 'html', 'rich-text', 'tag'].includes(source);
	const isRoot = selector && body.querySelector(selector) === body.firstElementChild;
	return isKnown && isRoot && (!multiline || multiline === 'li' || multiline === 'p');
}

/** A text that knows whether anybody has looked into it. */
function createUnreadText(): { text: RichTextData; isRead: () => boolean } {
	let isRead = false;
	const note =
		<Args extends unknown[], Result>(look: (...args: Args) => Result) =>
		(...args: Args) => {
			isRead = true;
			return look(...args);
		};
	const handler: ProxyHandler<RichTextData> = {
		get: note(Reflect.get),
		has: note(Reflect.has),
		ownKeys: note(Reflect.ownKeys),
	};
	const text = new Proxy(RichTextData.empty(), handler);
	return { text, isRead: () => isRead };
}

/** An element that got the text as one of its props. */
interface Holder {
	element: ReactElement;
	props: Record<string, unknown>;
	prop: string;
}

/** The tree with the sample in place of the elements that were given the text. */
function withSample(node: ReactNode, text: RichTextData, holders: Holder[]): ReactNode {
	if (Array.isArray(node)) return node.map((child) => withSample(child, text, holders));
	if (!isValidElement<Record<string, unknown>>(node)) return node;
	const { type, props } = node;
	const prop = Object.keys(props).find((name) => props[name] === text);
	if (prop) {
		holders.push({ element: node, props, prop });
		return SAMPLE;
	}
	if (typeof type !== 'string') return node;
	const children = withSample(props.children as ReactNode, text, holders);
	return { ...node, props: { ...props, children } };
}
