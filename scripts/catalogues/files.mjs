import { readFileSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../workspaces.mjs';
import { SCOPES } from './scope.mjs';

/** @typedef {Record<string, string[]>} Entries */

/** @type {(domain: string, name: string) => string} */
const fileOf = (domain, name) => join(root, 'languages', domain, `${name}.json`);

/**
 * Returns the keys that a domain's key list should have, given all texts of the code.
 *
 * @param {string} domain
 * @param {import('./texts.mjs').Text[]} texts
 */
export function keysFor(domain, texts) {
	const { filesLeftOut, keysLeftOut = [], keysAdded = [] } = SCOPES[domain] ?? {};
	const found = texts
		.filter((text) => text.domain === domain && !filesLeftOut?.test(text.path))
		.map(({ key }) => key)
		.filter((key) => !keysLeftOut.some((it) => (it instanceof RegExp ? it.test(key) : it === key)));
	return [...new Set([...found, ...keysAdded])].sort();
}

/** @type {(domain: string) => string[]} */
export const readKeys = (domain) => JSON.parse(readFileSync(fileOf(domain, 'keys'), 'utf8'));

/** @type {(domain: string, keys: string[]) => void} */
export const writeKeys = (domain, keys) =>
	writeFileSync(fileOf(domain, 'keys'), `${JSON.stringify(keys, null, 2)}\n`);

/**
 * Lists the locales that have a catalogue in the domain.
 *
 * @param {string} domain
 */
export const localesOf = (domain) =>
	readdirSync(join(root, 'languages', domain)).flatMap(
		(file) => /^(..(?:-..)?)\.json$/.exec(file)?.[1] ?? [],
	);

/**
 * Writes the module that imports a domain's catalogues. Each import is written out, because bundlers don't
 * follow computed paths.
 *
 * @param {string} domain
 */
export function writeTranslations(domain) {
	const locales = localesOf(domain)
		.sort()
		.map((locale) => ({
			locale,
			name: locale.replace(/-(.)/, (_, letter) => letter.toUpperCase()),
		}));
	const lines = [
		'// Written by `npm run keys`.',
		"import type { Domain } from '../lookup';",
		...locales.map(({ locale, name }) => `import ${name} from './${locale}.json';`),
		"import keys from './keys.json';",
		'',
		'export const domain: Domain = {',
		'	keys: () => keys,',
		'	translations: {',
		...locales.map(
			({ locale, name }) => `		${locale === name ? name : `'${locale}'`}: () => ${name},`,
		),
		'	},',
		'};',
	];
	writeFileSync(join(root, 'languages', domain, 'translations.ts'), `${lines.join('\n')}\n`);
}

/** @type {(domain: string, locale: string) => string} */
export const readCatalogue = (domain, locale) => readFileSync(fileOf(domain, locale), 'utf8');

/** @type {(domain: string, locale: string, catalogue: string) => void} */
export const writeCatalogue = (domain, locale, catalogue) =>
	writeFileSync(fileOf(domain, locale), catalogue);

/**
 * Returns the text of a key without its context.
 *
 * @param {string} key
 */
export const textIn = (key) => key.slice(key.indexOf('\u0004') + 1);

/**
 * Copies the translations of corrected texts from the old keys to the new ones.
 *
 * @param {Entries} entries
 * @param {string[]} gone the keys that the code no longer has
 * @param {Map<string, string>} renamed the new texts by the old ones
 */
export function carryOver(entries, gone, renamed) {
	const carried = { ...entries };
	for (const key of gone) {
		const text = textIn(key);
		const forms = entries[key];
		if (forms) carried[key.slice(0, -text.length) + (renamed.get(text) ?? text)] ??= forms;
	}
	return carried;
}

/**
 * Formats a catalogue with one entry per line, in the order of the keys, so that changing one text changes
 * one line. Entries that aren't in `keys` are left out.
 *
 * @param {Entries} entries
 * @param {string[]} keys
 */
export function printEntries(entries, keys) {
	const lines = keys
		.filter((key) => Object.hasOwn(entries, key))
		.map((key) => `  ${JSON.stringify(key)}: ${JSON.stringify(entries[key])}`);
	return `{\n${lines.join(',\n')}\n}\n`;
}
