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

/** Where markup may begin, be it only with the text that follows. */
const BEGINS_MARKUP = /<(?:[a-z!/?]|$)/i;

/** Some forms and tables within each other are read otherwise each time. */
const MOST_READ = 5;

/**
 * HTML that stood in no page yet, such as a caption in a site's answer, without what would act in one. Where it holds
 * markup it is written anew from what was read, until that reads the same again: no browser can find anything else in
 * it then.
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

/** A picture, a film or a sound as a site or a host describes it. */
export const disarmCaption = <Media extends { caption?: string }>(media: Media): Media =>
	media.caption ? { ...media, caption: disarmText(media.caption) } : media;

const NAMES_ADDRESS = /url|href|src|link|poster/i;

const NAMES_COLOR = /color|gradient|\bbackground$/i;

/** What becomes CSS. All that lies in a block's style is called so. */
const NAMES_STYLE = /^style\b|color|gradient|width|height|ratio|scale|size|unit$|^type$/i;

/** Ends its declaration, and begins others. */
const HOLDS_DECLARATION = /^[^;]*;[^]*:/;

/** No block has settings that lie deeper. */
const DEEPEST_VALUE = 20;

/** What a page does by itself already: the addresses in it, its styles and its markup. */
export interface Acting {
	hasAddress(text: string): boolean;
	hasStyle(css: string): boolean;
	hasMarkup(html: string): boolean;
}

/** A page on which a block writes its settings. */
interface Page extends Acting {
	/** Whether a setting becomes an address there, whatever its name. */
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
	// Saved markup leaves character references as they are, and browsers read CSS without them.
	const css = decodeEntities(text);
	const isActingStyle =
		(NAMES_COLOR.test(key) && loadsFile(css)) ||
		(NAMES_STYLE.test(key) && HOLDS_DECLARATION.test(css));
	return rule === dropWhatActs && isActingStyle && !acting.hasStyle(css);
}

/** Whether the value stands in a tag or as a text, in which markup is but some letters. */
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
		// What is pasted may be a formula as well: "a<b" stays as it is where no reader finds a tag in it that runs.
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

/** The record without what acts in it; the same one where nothing does. */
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

/** As what the block's type writes a text of its settings, other than as markup: a tag in it is but some letters. */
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

/** A block's attributes without addresses and markup that would run; all others letter for letter. */
export function disarmAttributes(
	name: string,
	attributes: BlockAttributeValues,
	rule: Rule = dropWhatRuns,
	acting: Acting = NOTHING,
): BlockAttributeValues {
	const placeOf = (text: string) => findPlace(name, attributes, text);
	// What only reads like an address or a style, as "Data: a; b: c" does, leads nowhere between tags.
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
