import { type HtmlAttribute, type HtmlElement, isElement, replaceTag } from '@veltrane/html';
import { isSafeAddress, loadsFile } from '@veltrane/url';
import type { NodeFilter } from '../raw-handling/filters';
import { removeUnsafeAddresses } from '../raw-handling/filters/unsafe';
import { keepInPlace } from './styles';

/**
 * Removes from an element everything that makes it do something by itself, or removes the whole element.
 * Returns whether there was anything to remove.
 */
export type Rule = (element: HtmlElement) => boolean;

/**
 * The elements that run code, change what the page does, or contain text that is read as markup in other
 * contexts.
 */
export const RUNNING = new Set(
	'animate base link meta noembed noframes noscript script set style template'.split(' '),
);

/**
 * The elements whose content a browser doesn't read as ordinary markup, but as text, as a drawing or not at
 * all.
 */
export const CLOSED = new Set([
	...RUNNING,
	...'iframe math plaintext select svg textarea title xmp'.split(' '),
]);

/** Matches attributes that run scripts, or that can lay something over the whole page at a tap. */
const RUNS = /^(?:on|srcdoc$|command|popover)/i;

const isHarmless = ({ name }: HtmlAttribute): boolean =>
	!RUNS.test(name) && /^[a-z_:][\w:.-]*$/i.test(name);

/**
 * The rule for markup such as a paste: removes what runs, what could lie over the rest of the page, and what
 * can be read in more than one way. Everything else stays.
 */
export const dropWhatRuns: Rule = (element) => {
	const name = element.localName.toLowerCase();
	const hadScript = element.attributes.some((attribute) => RUNS.test(attribute.name));
	element.attributes = element.attributes.filter(isHarmless);
	const hadAddress = removeUnsafeAddresses(element);
	const wasElsewhere = keepInPlace(element);
	// The value of a `param` element is checked like an address, as it can set the address of the `object`
	// around it.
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

/** The elements that show another page, run a plug-in or play media. */
const FRAMES = new Set('audio embed frame iframe object video'.split(' '));

export const HOLDS_ADDRESS =
	/^(?:action|background|data|formaction|href|poster|src|srcset|xlink:href)$/i;

/**
 * Matches attributes whose value a browser never requests, even if it contains an address. The values of all
 * other attributes may be sent or loaded.
 */
const ONLY_SAYS = /^(?:alt|aria-.+|cite|class|data-.+|id|item.+|title|xmlns.*)$/i;

/**
 * Whether the value contains an address that can lead to another site. Browsers ignore white space in an
 * address.
 */
const leadsAway = (value: string): boolean => /https?:|[/\\]{2}/i.test(value.replace(/\s/g, ''));

/** Whether the attribute makes the element do more than lead to another page at a tap, or show a picture. */
function isActing(tagName: string, { name, value }: HtmlAttribute): boolean {
	if (/^style$/i.test(name)) return loadsFile(value);
	if (HOLDS_ADDRESS.test(name)) return !/^(?:a|area|img)$/.test(tagName);
	// In drawings, attributes such as `fill` can do what styles do, and load a file.
	return !ONLY_SAYS.test(name) && (leadsAway(value) || loadsFile(value));
}

/**
 * The rule for a text that becomes markup only now, such as a caption from a site. Its links still lead to
 * other pages, and its pictures are shown. Everything else that would request something from another site, or
 * send it what readers type, is removed; a frame or player is replaced by its address. Nothing can lie over
 * the rest of the page.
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

/** Returns a filter that applies the rule to all elements of a document, and makes comments harmless. */
export const filterBy =
	(rule: Rule): NodeFilter =>
	(node) => {
		if (node.nodeType === 8) {
			// A comment is removed or escaped, as it could begin a block, and a site may render blocks that
			// do more than markup can.
			if (rule === dropWhatActs) node.remove();
			// Angle brackets are escaped as in the attributes of a block's comment.
			else node.nodeValue = node.nodeValue!.replace(/</g, '\\u003c').replace(/>/g, '\\u003e');
		}
		if (isElement(node)) rule(node);
	};
