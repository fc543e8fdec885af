import { CLOSES_PARAGRAPH, TABLE_PART } from '../tags';
import type { HtmlElement, HtmlNode } from '../tree/tree';

/** What may stay of an element when foreign HTML is cleaned. */
export interface TagRule {
	/** Names of the attributes that stay. */
	attributes?: readonly string[] | undefined;
	/** Class names, or patterns of them, that stay. */
	classes?: readonly (string | RegExp)[] | undefined;
	/** What the element may hold: nothing when absent, anything for "*". */
	children?: ContentSchema | '*' | undefined;
	/** Tags of which the element must hold one. */
	require?: readonly string[] | undefined;
	/** Whether the element stays when it is empty. */
	allowEmpty?: boolean | undefined;
	/** Whether the rule is for this very element. */
	isMatch?: ((element: HtmlElement) => boolean) | undefined;
}

/** Rules by lower-case tag name, "#text" for text. */
export type ContentSchema = { [tagName: string]: TagRule };

/** Formatted text, with the attributes that carry meaning. */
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

/** Media that stand in a line of text. */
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

/** Inline elements that say nothing about their text: they count as text, but needn't be kept. */
const WITHOUT_MEANING = 'acronym big font label nobr span strike tt'.split(' ');

const nodeNames = (names: string[]) => names.map((name) => name.toUpperCase());
const TEXTS = new Set(['#text', ...nodeNames([...Object.keys(TEXT_LEVEL), ...WITHOUT_MEANING])]);
const MEDIA = new Set(nodeNames(Object.keys(EMBEDDED)));

/** Marks of the page that a text was copied from rather than of the text, and what runs in that page. */
const NOT_PASTED = new Set('abbr bdi bdo data time u wbr canvas embed object'.split(' '));

/** Names of the classes that carry a text's colour. */
const COLOUR_CLASS = /^has-[\w-]*color$/;

/**
 * What formatted text may hold: text, inline formats and media among it, each within each other.
 * For the context "paste" without the marks that only concern the page it was copied from.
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

/** Whether the node is text or formats text, as opposed to media and blocks. */
export function isTextContent(node: HtmlNode): boolean {
	return TEXTS.has(node.nodeName);
}

const OTHER_BLOCKS = new Set(['LEGEND', 'OPTGROUP', 'OPTION']);

/** Whether the node is known to have lines of its own. Elements that nobody knows stand in the line. */
export function isBlock(node: HtmlNode): boolean {
	if (node.nodeType !== 1) return false;
	const { is, nodeName } = (node as HtmlElement).tag;
	return (is & (CLOSES_PARAGRAPH | TABLE_PART)) !== 0 || OTHER_BLOCKS.has(nodeName);
}
