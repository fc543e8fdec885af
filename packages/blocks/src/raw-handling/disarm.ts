import { type HtmlElement, type HtmlNode, createBody, isElement, replaceTag } from '@veltrane/html';
import { RichTextData } from '@veltrane/rich-text';
import { isSafeAddress } from '@veltrane/url';
import { DelimiterReader } from '../grammar/read-delimiter';
import { attributeTextOf, openerOf } from '../grammar/write-delimiters';
import { getBlockType } from '../registration/registry';
import { getSaveContent } from '../serialize/save';
import type { BlockAttributeValues } from '../types';
import { type NodeFilter, deepFilterHTML } from './filters';
import { removeUnsafeAddresses } from './filters/unsafe';

/*
 * Any web page can put block markup on the clipboard, and blocks keep markup that no schema describes.
 * So here all stays but what runs, and what readers of HTML may disagree about.
 */

/** These run, change what the page does, or hold text that is read as markup in another place. */
const RUNNING = new Set(
	'animate base link meta noembed noframes noscript script set style template'.split(' '),
);

const isHarmless = ({ name }: { name: string }): boolean =>
	/^(?!on|srcdoc$)[a-z_:][\w:.-]*$/i.test(name);

/** Takes away what runs in an element, or the element itself; tells whether there was anything. */
function disarmElement(node: HtmlElement): boolean {
	const name = node.localName.toLowerCase();
	const hadScript = node.attributes.some((attribute) => /^(?:on|srcdoc$)/i.test(attribute.name));
	node.attributes = node.attributes.filter(isHarmless);
	const hadAddress = removeUnsafeAddresses(node);
	// It may name the address of the object that it stands in.
	const isSafeParameter = name !== 'param' || isSafeAddress(node.getAttribute('value') ?? '');
	if (RUNNING.has(name) || !isSafeParameter) {
		node.remove();
	} else if (name === 'xmp' || name === 'plaintext') {
		replaceTag(node, 'pre');
	} else if (name === 'iframe' && node.firstChild) {
		node.textContent = '';
	} else {
		return hadScript || hadAddress;
	}
	return true;
}

const dropWhatRuns: NodeFilter = (node) => {
	if (node.nodeType === 8) {
		// Spelt as a block's attributes would spell them.
		node.nodeValue = node.nodeValue!.replace(/</g, '\\u003c').replace(/>/g, '\\u003e');
	}
	if (isElement(node)) disarmElement(node);
};

const disarmHTML = (html: string): string => deepFilterHTML(html, [dropWhatRuns]);

/** What may follow a text in a page, and end the tag that it leaves open. */
const CLOSINGS = ['>', '">', "'>"];

/** Whether anything in the text would run as HTML, even where one reader sees markup and another a text. */
function mayRun(text: string, depth = 0): boolean {
	if (!/<[a-z!/?]/i.test(text)) return false;
	return (
		depth > 2 ||
		CLOSINGS.some((closing) => {
			const nodes: HtmlNode[] = [createBody(text + closing)];
			for (const node of nodes) {
				const texts = isElement(node)
					? node.attributes.map(({ value }) => value)
					: [node.nodeValue];
				if (texts.some((inner) => mayRun(inner ?? '', depth + 1))) return true;
				if (isElement(node)) {
					nodes.push(...node.childNodes);
					if (disarmElement(node)) return true;
				}
			}
			return false;
		})
	);
}

const NAMES_ADDRESS = /url|href|src|link|poster/i;

/** No block has settings that lie deeper. */
const DEEPEST_VALUE = 20;

function disarmValue(value: unknown, key: string, depth: number): unknown {
	if (typeof value === 'string' || value instanceof RichTextData) {
		const text = String(value);
		if (NAMES_ADDRESS.test(key) && !isSafeAddress(text)) return undefined;
		if (key === 'tagName' && (!/^[a-z\d]+$/.test(text) || RUNNING.has(text))) return undefined;
		if (!mayRun(text)) return value;
		const harmless = disarmHTML(text);
		return value instanceof RichTextData ? RichTextData.fromHTMLString(harmless) : harmless;
	}
	if (typeof value !== 'object' || value === null) return value;
	if (depth > DEEPEST_VALUE) return undefined;
	if (Array.isArray(value)) return value.map((entry) => disarmValue(entry, key, depth + 1));
	return disarmRecord(value, depth + 1);
}

function disarmRecord(record: BlockAttributeValues, depth = 0): BlockAttributeValues {
	const entries = Object.entries(record)
		.map(([key, value]) => [key, disarmValue(value, key, depth)])
		.filter(([, value]) => value !== undefined);
	return Object.fromEntries(entries);
}

/** Whether the block's type writes a setting as the text that it is, in which a tag is but some letters. */
function isPlainText(name: string, attributes: BlockAttributeValues, key: string): boolean {
	const type = getBlockType(name);
	if (!type) return false;
	try {
		const saved = getSaveContent(type, { ...attributes, [key]: '<i>' });
		return saved.includes('&lt;i') && !saved.includes('<i>');
	} catch {
		return false;
	}
}

/** A block's attributes without addresses and markup that would run; all others letter for letter. */
export function disarmAttributes(
	name: string,
	attributes: BlockAttributeValues,
): BlockAttributeValues {
	const disarmed = disarmRecord(attributes);
	for (const [key, value] of Object.entries(disarmed)) {
		const isRewritten = typeof value === 'string' && value !== attributes[key];
		if (isRewritten && isPlainText(name, attributes, key)) disarmed[key] = attributes[key];
	}
	return disarmed;
}

/**
 * The attributes of a block whose markup is written anew, without what would run in its settings: they stand in
 * its comment alone, where no filter of HTML has seen them. What was read of the markup stays as it is.
 */
export function disarmSettings(
	name: string,
	attributes: BlockAttributeValues,
): BlockAttributeValues {
	const schemas = getBlockType(name)?.attributes ?? {};
	const harmless = disarmAttributes(name, attributes);
	const disarmed = { ...attributes };
	for (const key of Object.keys(attributes)) {
		if (schemas[key]?.source) continue;
		if (key in harmless) disarmed[key] = harmless[key];
		else delete disarmed[key];
	}
	return disarmed;
}

/** Block markup without anything that runs; nothing for HTML that only speaks of blocks, as in an attribute. */
export function disarmBlockMarkup(html: string): string | undefined {
	const text = disarmHTML(html);
	let disarmed = '';
	let at = 0;
	for (const delimiter = new DelimiterReader(text); delimiter.next();) {
		const { start, end, kind, name, attributes } = delimiter;
		if (kind === 'closer') continue;
		const attributeText = attributeTextOf(attributes && disarmAttributes(name, attributes));
		disarmed += text.slice(at, start) + openerOf(name, attributeText, kind === 'void');
		at = end;
	}
	return at > 0 ? disarmed + text.slice(at) : undefined;
}
