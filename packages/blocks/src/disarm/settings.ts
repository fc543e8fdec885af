import { createBody, decodeEntities, hasAnyTag } from '@veltrane/html';
import { escapeEditableHTML } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';
import { isSafeAddress, loadsFile } from '@veltrane/url';
import { deepFilterHTML } from '../raw-handling/filters';
import { getBlockType } from '../registration/registry';
import { saveWith } from '../serialize/save';
import type { BlockAttributeSchema, BlockAttributeSchemas, BlockAttributeValues } from '../types';
import { CLOSED, HOLDS_ADDRESS, type Rule, dropWhatActs, dropWhatRuns, filterBy } from './elements';
import { leavesPlace } from './styles';

/**
 * Matches the beginning of a tag or comment. A "<" at the end counts too, as the text that follows may
 * complete it.
 */
const BEGINS_MARKUP = /<(?:[a-z!/?]|$)/i;

/**
 * How often a text is parsed and written anew before only its words are kept. Some nested forms and tables
 * change each time.
 */
const MOST_READ = 5;

/**
 * Applies the rule to HTML that was in no page yet, such as a caption in a site's answer. If there is markup,
 * it is parsed and written anew until it no longer changes, so that no browser can find anything else in it.
 */
export function disarmText(html: string, rule: Rule = dropWhatActs): string {
	let text = html;
	for (let times = 0; BEGINS_MARKUP.test(text); times++) {
		const written = deepFilterHTML(text, [filterBy(rule)]);
		if (written === text) break;
		text = times < MOST_READ ? written : escapeEditableHTML(createBody(written).textContent);
	}
	return text;
}

/** Disarms the caption of a picture, video or sound that a site or a host describes. */
export const disarmCaption = <Media extends { caption?: string }>(media: Media): Media =>
	media.caption ? { ...media, caption: disarmText(media.caption) } : media;

const NAMES_ADDRESS = /url|href|src|link|poster/i;

const NAMES_COLOR = /color|gradient|\bbackground$/i;

/**
 * Matches the names of settings that become CSS. The names of all values in a block's `style` get the prefix
 * "style".
 */
const NAMES_STYLE = /^style\b|color|gradient|width|height|ratio|scale|size|unit$|^type$/i;

/** Matches a value that would end its CSS declaration and begin another one. */
const HOLDS_DECLARATION = /^[^;]*;[^]*:/;

/** Values that are nested deeper are removed. No block has such settings. */
const DEEPEST_VALUE = 20;

/** Tests for the addresses, styles and markup that a page contains already, so that they may stay. */
export interface Acting {
	hasAddress(text: string): boolean;
	hasStyle(css: string): boolean;
	hasMarkup(html: string): boolean;
}

/** The page into which a block writes its settings. */
interface Page extends Acting {
	/** Whether the block writes the setting as an address, whatever the setting's name is. */
	leadsTo(text: string): boolean;
}

const never = () => false;
const NOTHING: Page = {
	hasAddress: never,
	hasStyle: never,
	hasMarkup: never,
	leadsTo: () => true,
};

function isRefused(text: string, key: string, rule: Rule, acting: Acting): boolean {
	if (key === 'tagName') return !/^[a-z\d]+$/.test(text) || CLOSED.has(text);
	// Browsers decode character references in a saved setting before they read the CSS, so the decoded text
	// is checked.
	const css = decodeEntities(text);
	const isActingStyle =
		(NAMES_COLOR.test(key) && loadsFile(css)) ||
		(NAMES_STYLE.test(key) && HOLDS_DECLARATION.test(css));
	return rule === dropWhatActs && isActingStyle && !acting.hasStyle(css);
}

/** Whether the value is stored in an HTML attribute or as plain text, where a tag is nothing but characters. */
const isSpelledOut = (schema?: BlockAttributeSchema): boolean =>
	schema?.source === 'attribute' || schema?.source === 'text';

function disarmValue(
	value: unknown,
	key: string,
	rule: Rule,
	page: Page,
	schema: BlockAttributeSchema | undefined,
	depth: number,
): unknown {
	if (rule === dropWhatRuns && leavesPlace(key, value)) return undefined;
	if (typeof value === 'string' || value instanceof RichTextData) {
		const text = String(value);
		const isSafe = isSafeAddress(text);
		const isAddress = NAMES_ADDRESS.test(key) || (!isSafe && page.leadsTo(text));
		if (isAddress && page.hasAddress(text)) return value;
		if (isAddress ? !isSafe : isRefused(text, key, rule, page)) return undefined;
		if (isSpelledOut(schema)) return value;
		// A pasted value may be a formula as well as markup: "a<b" stays as it is if no parser can find a tag
		// in it that runs.
		if (rule === dropWhatRuns && !hasAnyTag(text, rule)) return value;
		const harmless = disarmText(text, rule);
		if (harmless === text || page.hasMarkup(text)) return value;
		return value instanceof RichTextData ? RichTextData.fromHTMLString(harmless) : harmless;
	}
	if (typeof value !== 'object' || value === null) return value;
	if (depth > DEEPEST_VALUE) return undefined;
	if (!Array.isArray(value)) {
		const prefix = key.startsWith('style') ? 'style.' : '';
		return disarmRecord(value, rule, page, schema?.query, depth + 1, prefix);
	}
	const entries = value.map((entry) => disarmValue(entry, key, rule, page, schema, depth + 1));
	return entries.every((entry, index) => entry === value[index]) ? value : entries;
}

/** Returns the record without what the rule forbids, or the same record if there is nothing to remove. */
export function disarmRecord(
	record: BlockAttributeValues,
	rule: Rule,
	page = NOTHING,
	schemas: BlockAttributeSchemas = {},
	depth = 0,
	prefix = '',
): BlockAttributeValues {
	const entries = Object.entries(record).map(
		([key, value]) =>
			[key, disarmValue(value, prefix + key, rule, page, schemas[key], depth)] as const,
	);
	return entries.every(([key, value]) => value === record[key])
		? record
		: Object.fromEntries(entries.filter(([, value]) => value !== undefined));
}

/**
 * Returns where the block's saved HTML contains a text from the block's settings: as an address, in another
 * HTML attribute, or as words between tags. A tag in the text does nothing there. Returns undefined if the
 * text may become markup.
 */
function findPlace(
	name: string,
	attributes: BlockAttributeValues,
	text: string,
): 'address' | 'attribute' | 'words' | undefined {
	const type = getBlockType(name);
	if (!type) return undefined;
	try {
		const saved = saveWith(type, attributes, text, '<x-i>');
		if (!saved.includes('&lt;x-i') || saved.includes('<x-i')) return undefined;
		if (!/<[^>]*&lt;x-i/.test(saved)) return 'words';
		const holders = [...saved.matchAll(/([\w:-]+)="\s*&lt;x-i/g)];
		const isAddress = holders.some(([, attribute]) => HOLDS_ADDRESS.test(attribute!));
		return isAddress ? 'address' : 'attribute';
	} catch {
		return undefined;
	}
}

/**
 * Returns a block's attributes without the addresses and markup that the rule forbids. All other values stay
 * exactly as they are.
 */
export function disarmAttributes(
	name: string,
	attributes: BlockAttributeValues,
	rule: Rule = dropWhatRuns,
	acting: Acting = NOTHING,
): BlockAttributeValues {
	const placeOf = (text: string) => findPlace(name, attributes, text);
	// A text may only look like an address or a style, such as "Data: a; b: c". It is harmless if the block
	// writes it as words between tags.
	const page: Page = {
		hasAddress: (text) =>
			acting.hasAddress(text) || (!isSafeAddress(text) && placeOf(text) === 'words'),
		hasStyle: (css) => acting.hasStyle(css) || placeOf(css) === 'words',
		hasMarkup: (text) => acting.hasMarkup(text) || placeOf(text) !== undefined,
		leadsTo: (text) => placeOf(text) === 'address',
	};
	const schemas = getBlockType(name)?.attributes;
	return disarmRecord(attributes, rule, page, schemas);
}
