import { CLOSES_PARAGRAPH, TABLE_PART } from '../tags';
import type { HtmlElement, HtmlNode } from '../tree/tree';

/** The parts of an element that are kept when foreign HTML is cleaned. */
export interface TagRule {
	/** The names of the attributes that are kept. */
	attributes?: readonly string[] | undefined;
	/** The class names that are kept, or patterns for them. */
	classes?: readonly (string | RegExp)[] | undefined;
	/** The content that is kept: none if absent, all for "*". */
	children?: ContentSchema | '*' | undefined;
	/** Tags of which the element must contain at least one. */
	require?: readonly string[] | undefined;
	/** Whether the element is kept if it is empty. */
	allowEmpty?: boolean | undefined;
	/** Whether the rule applies to this element. If absent, it applies to every element with the tag. */
	isMatch?: ((element: HtmlElement) => boolean) | undefined;
}

/** The rules by lower-case tag name. "#text" stands for text. */
export type ContentSchema = { [tagName: string]: TagRule };

/** The elements that format text, each with the attributes that carry meaning. */
const TEXT_LEVEL: Readonly<Record<string, readonly string[]>> = {
	a: ['href', 'target', 'rel', 'id'],
	abbr: ['title'],
	b: [],
	bdi: ['dir'],
	bdo: ['dir'],
	br: [],
	cite: [],
	code: [],
	data: ['value'],
	del: [],
	dfn: ['title'],
	em: [],
	i: [],
	ins: [],
	kbd: [],
	mark: ['style'],
	q: ['cite'],
	rp: [],
	rt: [],
	ruby: [],
	s: [],
	samp: [],
	small: [],
	strong: [],
	sub: [],
	sup: [],
	time: ['datetime'],
	u: [],
	var: [],
	wbr: [],
};

/** The media elements that can stand in a line of text. */
const EMBEDDED: Readonly<Record<string, readonly string[]>> = {
	audio: ['src', 'preload', 'autoplay', 'mediagroup', 'loop', 'muted', 'controls'],
	canvas: ['width', 'height'],
	embed: ['src', 'type', 'width', 'height'],
	img: ['alt', 'src', 'srcset', 'usemap', 'ismap', 'width', 'height'],
	object: ['data', 'type', 'name', 'usemap', 'form', 'width', 'height'],
	video: [
		'src',
		'poster',
		'preload',
		'playsinline',
		'autoplay',
		'loop',
		'muted',
		'controls',
		'width',
		'height',
	],
};

/** Inline elements without a meaning of their own. They count as text, but needn't be kept. */
const WITHOUT_MEANING = 'acronym big font label nobr span strike tt'.split(' ');

const nodeNames = (names: string[]) => names.map((name) => name.toUpperCase());
const TEXTS = new Set(['#text', ...nodeNames([...Object.keys(TEXT_LEVEL), ...WITHOUT_MEANING])]);
const MEDIA = new Set(nodeNames(Object.keys(EMBEDDED)));

/**
 * Elements that are removed from pasted text: they have a meaning, or run, only in the page from which the
 * text was copied.
 */
const NOT_PASTED = new Set('abbr bdi bdo data time u wbr canvas embed object'.split(' '));

/** The class names that give a text its colour. */
const COLOUR_CLASS = /^has-[\w-]*color$/;

/**
 * Returns the schema of formatted text: text, inline formats and media, nested in any way. For the context
 * "paste", the schema lacks elements that only concern the page from which a text was copied.
 */
export function getPhrasingContentSchema(context?: string): ContentSchema {
	const schema: ContentSchema = { '#text': {} };
	for (const [name, attributes] of Object.entries(TEXT_LEVEL)) {
		if (context === 'paste' && NOT_PASTED.has(name)) continue;
		schema[name] = name === 'br' || name === 'wbr' ? {} : { attributes, children: schema };
	}
	schema.mark!.classes = [COLOUR_CLASS];
	for (const [name, attributes] of Object.entries(EMBEDDED)) {
		if (context !== 'paste' || !NOT_PASTED.has(name)) schema[name] = { attributes };
	}
	return schema;
}

/** Whether the node is text or an inline element, media included. */
export function isPhrasingContent(node: HtmlNode): boolean {
	return isTextContent(node) || MEDIA.has(node.nodeName);
}

/** Whether the node is text or formats text. Media and blocks don't. */
export function isTextContent(node: HtmlNode): boolean {
	return TEXTS.has(node.nodeName);
}

const OTHER_BLOCKS = new Set(['LEGEND', 'OPTGROUP', 'OPTION']);

/** Whether the node is known to start a line of its own. Unknown elements count as inline. */
export function isBlock(node: HtmlNode): boolean {
	if (node.nodeType !== 1) return false;
	const { is, nodeName } = (node as HtmlElement).tag;
	return (is & (CLOSES_PARAGRAPH | TABLE_PART)) !== 0 || OTHER_BLOCKS.has(nodeName);
}
