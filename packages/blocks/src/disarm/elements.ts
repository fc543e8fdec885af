import { type HtmlAttribute, type HtmlElement, isElement, replaceTag } from '@veltrane/html';
import { isSafeAddress, loadsFile } from '@veltrane/url';
import type { NodeFilter } from '../raw-handling/filters';
import { removeUnsafeAddresses } from '../raw-handling/filters/unsafe';
import { keepInPlace } from './styles';

/** Takes away what an element does by itself, or the element; tells whether there was anything. */
export type Rule = (element: HtmlElement) => boolean;

/** These run, change what the page does, or hold text that is read as markup in another place. */
export const RUNNING = new Set(
	'animate base link meta noembed noframes noscript script set style template'.split(' '),
);

/** What stands in these is read as a text, as a drawing or not at all. */
export const CLOSED = new Set([
	...RUNNING,
	...'iframe math plaintext select svg textarea title xmp'.split(' '),
]);

/** Scripts, and what lays something over the whole page at a tap. */
const RUNS = /^(?:on|srcdoc$|command|popover)/i;

const isHarmless = ({ name }: HtmlAttribute): boolean =>
	!RUNS.test(name) && /^[a-z_:][\w:.-]*$/i.test(name);

/** For markup: all stays but what runs, leaves its place, or is read in more than one way. */
export const dropWhatRuns: Rule = (element) => {
	const name = element.localName.toLowerCase();
	const hadScript = element.attributes.some((attribute) => RUNS.test(attribute.name));
	element.attributes = element.attributes.filter(isHarmless);
	const hadAddress = removeUnsafeAddresses(element);
	const wasElsewhere = keepInPlace(element);
	// It may name the address of the object that it stands in.
	const isSafeParameter = name !== 'param' || isSafeAddress(element.getAttribute('value') ?? '');
	if (RUNNING.has(name) || !isSafeParameter) {
		element.remove();
	} else if (name === 'xmp' || name === 'plaintext') {
		replaceTag(element, 'pre');
	} else if (name === 'dialog' && element.hasAttribute('open')) {
		replaceTag(element, 'div');
	} else if (name === 'iframe' && element.firstChild) {
		element.textContent = '';
	} else {
		return hadScript || hadAddress || wasElsewhere;
	}
	return true;
};

/** Show another page, run a plug-in or play. */
const FRAMES = new Set('audio embed frame iframe object video'.split(' '));

export const HOLDS_ADDRESS =
	/^(?:action|background|data|formaction|href|poster|src|srcset|xlink:href)$/i;

/** What the addresses in these name, no browser asks for. All that isn't listed may be sent or loaded. */
const ONLY_SAYS = /^(?:alt|aria-.+|cite|class|data-.+|id|item.+|title|xmlns.*)$/i;

/** Where a page's own site isn't asked, or isn't asked alone. Browsers pass over blanks in an address. */
const leadsAway = (value: string): boolean => /https?:|[/\\]{2}/i.test(value.replace(/\s/g, ''));

/** Whether an element does more by the attribute than to lead elsewhere by a tap, or to show a picture. */
function isActing(tagName: string, { name, value }: HtmlAttribute): boolean {
	if (/^style$/i.test(name)) return loadsFile(value);
	if (HOLDS_ADDRESS.test(name)) return !/^(?:a|area|img)$/.test(tagName);
	// Drawings say in attributes what else is said in styles.
	return !ONLY_SAYS.test(name) && (leadsAway(value) || loadsFile(value));
}

/**
 * For a text that becomes markup only now: in there, links lead elsewhere and pictures are shown. Whatever else
 * would ask another site for something, or send it what readers type, leaves its address behind, and nothing
 * leaves its place.
 */
export const dropWhatActs: Rule = (element) => {
	const didRun = dropWhatRuns(element);
	const name = element.localName.toLowerCase();
	if (FRAMES.has(name)) {
		const address = element.getAttribute('src') ?? element.getAttribute('data') ?? '';
		element.replaceWith(`${address} ${element.textContent}`.trim());
		return true;
	}
	const harmless = element.attributes.filter((attribute) => !isActing(name, attribute));
	if (harmless.length === element.attributes.length) return didRun;
	element.attributes = harmless;
	return true;
};

/** The rule for all nodes of a document. */
export const filterBy =
	(rule: Rule): NodeFilter =>
	(node) => {
		if (node.nodeType === 8) {
			// Blocks begin with comments, and a site may make more of theirs than any markup can do.
			if (rule === dropWhatActs) node.remove();
			// Spelt as a block's attributes would spell them.
			else node.nodeValue = node.nodeValue!.replace(/</g, '\\u003c').replace(/>/g, '\\u003e');
		}
		if (isElement(node)) rule(node);
	};
