import { isElement, replaceTag } from '@veltrane/html';
import { RichTextData } from '@veltrane/rich-text';
import { isSafeAddress } from '@veltrane/url';
import { DelimiterReader } from '../grammar/read-delimiter';
import { attributeTextOf, openerOf } from '../grammar/write-delimiters';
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

const dropWhatRuns: NodeFilter = (node) => {
	if (node.nodeType === 8) {
		// Spelt as a block's attributes would spell them.
		node.nodeValue = node.nodeValue!.replace(/</g, '\\u003c').replace(/>/g, '\\u003e');
	}
	if (!isElement(node)) return;
	const name = node.localName.toLowerCase();
	node.attributes = node.attributes.filter(isHarmless);
	removeUnsafeAddresses(node);
	// It may name the address of the object that it stands in.
	if (name === 'param' && !isSafeAddress(node.getAttribute('value') ?? '')) node.remove();
	if (name === 'xmp' || name === 'plaintext') replaceTag(node, 'pre');
	else if (name === 'iframe') node.textContent = '';
	else if (RUNNING.has(name)) node.remove();
};

const disarmHTML = (html: string): string => deepFilterHTML(html, [dropWhatRuns]);

const NAMES_ADDRESS = /url|href|src|link|poster/i;

/** No block has settings that lie deeper. */
const DEEPEST_VALUE = 20;

function disarmValue(value: unknown, key: string, depth: number): unknown {
	if (typeof value === 'string' || value instanceof RichTextData) {
		const text = String(value);
		if (NAMES_ADDRESS.test(key) && !isSafeAddress(text)) return undefined;
		if (key === 'tagName' && (!/^[a-z\d]+$/.test(text) || RUNNING.has(text))) return undefined;
		if (!/<[a-z!/?]/i.test(text)) return value;
		const harmless = disarmHTML(text);
		return value instanceof RichTextData ? RichTextData.fromHTMLString(harmless) : harmless;
	}
	if (typeof value !== 'object' || value === null) return value;
	if (depth > DEEPEST_VALUE) return undefined;
	if (Array.isArray(value)) return value.map((entry) => disarmValue(entry, key, depth + 1));
	return disarmAttributes(value, depth + 1);
}

/** A block's attributes without addresses and markup that would run. */
export function disarmAttributes(
	attributes: BlockAttributeValues,
	depth = 0,
): BlockAttributeValues {
	const entries = Object.entries(attributes)
		.map(([key, value]) => [key, disarmValue(value, key, depth)])
		.filter(([, value]) => value !== undefined);
	return Object.fromEntries(entries);
}

/** Block markup without anything that runs; nothing for HTML that only speaks of blocks, as in an attribute. */
export function disarmBlockMarkup(html: string): string | undefined {
	const text = disarmHTML(html);
	let disarmed = '';
	let at = 0;
	for (const delimiter = new DelimiterReader(text); delimiter.next();) {
		const { start, end, kind, name, attributes } = delimiter;
		if (kind === 'closer') continue;
		const attributeText = attributeTextOf(attributes && disarmAttributes(attributes));
		disarmed += text.slice(at, start) + openerOf(name, attributeText, kind === 'void');
		at = end;
	}
	return at > 0 ? disarmed + text.slice(at) : undefined;
}
