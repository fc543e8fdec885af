import { describe, expect, it } from 'vitest';
import { getPluralRule } from '../../packages/i18n/src/plural-forms';
import { faultOf } from './faults.mjs';
import { carryOver, keysFor, localesOf, printEntries, readCatalogue, readKeys } from './files.mjs';
import { SCOPES } from './scope.mjs';
import { collectTexts, textsOf } from './texts.mjs';

const texts = collectTexts();

function formsIn(locale: string) {
	// The Indonesian catalogues have two forms for each counted text, although both are the same.
	if (locale === 'id') return 2;
	return Math.max(...Array.from({ length: 200 }, (_, count) => getPluralRule(locale)(count))) + 1;
}

describe.each(Object.keys(SCOPES))('the domain %s', (domain) => {
	it('lists the texts of the code: run `npm run keys` if not', () => {
		expect(readKeys(domain)).toEqual(keysFor(domain, texts));
	});

	const entriesOf = (locale: string): Record<string, string[]> =>
		JSON.parse(readCatalogue(domain, locale));

	it('has its translations in the order of its texts: run `npm run keys` if not', () => {
		const keys = readKeys(domain);
		const disordered = localesOf(domain).filter(
			(locale) => printEntries(entriesOf(locale), keys) !== readCatalogue(domain, locale),
		);
		expect(disordered).toEqual([]);
	});

	it('has sound catalogues', () => {
		const keys = new Set(readKeys(domain));
		const counted = new Set(
			texts.filter((it) => it.domain === domain && it.plural).map(({ key }) => key),
		);
		const faults = localesOf(domain).flatMap((locale) =>
			Object.entries(entriesOf(locale)).flatMap(([key, forms]) => {
				const wanted = counted.has(key) ? formsIn(locale) : undefined;
				const fault = keys.has(key) ? faultOf(key, forms, wanted) : 'an unknown key';
				return fault ? `${locale}: ${fault}: ${key}` : [];
			}),
		);
		expect(faults).toEqual([]);
	});
});

it('calls a thing in the plug-ins as in the editor', () => {
	// These texts may be translated differently in the plug-ins, because some languages have different words
	// for the title of a post and the title of a video.
	const differing = ['title', 'no title'];
	const wordsOf = (domain: string, locale: string) =>
		Object.entries<string[]>(JSON.parse(readCatalogue(domain, locale)))
			.filter(([key]) => !key.includes('\u0004') && !differing.includes(key.toLowerCase()))
			.map(([key, forms]) => [key.toLowerCase(), String(forms).toLowerCase()] as const);

	const others = localesOf('default').flatMap((locale) => {
		const words = new Map(wordsOf('default', locale));
		return Object.keys(SCOPES)
			.filter((domain) => domain !== 'default' && localesOf(domain).includes(locale))
			.flatMap((domain) => wordsOf(domain, locale))
			.filter(([key, word]) => (words.get(key) ?? word) !== word)
			.map(([key, word]) => `${locale}: ${key}: ${word}, ${words.get(key)}`);
	});
	expect(others).toEqual([]);
});

it('speaks of "%s blocks" as of one, since both name a kind', () => {
	const shapes = localesOf('default').flatMap((locale) => {
		const { '%s block': one, '%s blocks': several } = JSON.parse(readCatalogue('default', locale));
		const shapeOf = (text: string) => [text.startsWith('%s'), text.includes(':')];
		return one && several ? [[locale, shapeOf(several[0]), shapeOf(one[0])]] : [];
	});
	expect(shapes.filter(([, several, one]) => String(several) !== String(one))).toEqual([]);
});

it('refuses a call whose key it could only guess', () => {
	const keysOf = (call: string) =>
		textsOf('view.ts', `import { _n, _x } from '@veltrane/i18n'; ${call}`).map(({ key }) => key);
	expect(keysOf(`_x('Top', 'side'); _n('%d row', '%d rows', count); _x(title, 'side')`)).toEqual([
		'side\u0004Top',
		'%d row',
	]);
	expect(() => keysOf(`_x('Top', context)`)).toThrow('view.ts: write the context of "Top"');
	expect(() => keysOf(`_x('Top', 'side', domain)`)).toThrow('the domain');
});

it('carries translations over to a corrected text, in the contexts that changed', () => {
	const entries = { 'Log out': ['Raus'], 'verb\u0004Log out': ['Abmelden'], 'Log in': ['Rein'] };
	const keys = ['Log out', 'verb\u0004Sign out', 'Sign in'];
	const renamed = new Map([['Log out', 'Sign out']]);
	const carried = carryOver(entries, ['verb\u0004Log out', 'Log in'], renamed);
	expect(JSON.parse(printEntries(carried, keys))).toEqual({
		'Log out': ['Raus'],
		'verb\u0004Sign out': ['Abmelden'],
	});
});

it.each([
	['%1$s of %2$d', ['%2$s von %1$s'], undefined, undefined],
	['%1$s of %2$d', ['%s von %d'], undefined, undefined],
	['%1$s of %2$d', ['%d von %s'], undefined, 'a text printed as a number'],
	['%1$s of %2$d', ['%1$s von'], undefined, 'other placeholders'],
	['Percent (%)', ['Prozent (%)'], undefined, undefined],
	['<span>%d</span> minute', ['%d Minute', '<span>%d</span> Minuten'], 2, 'other tags'],
	['%s word', ['%s ord'], 2, 'not 2 forms'],
	['%s word', ['ein Wort', '%s Wörter'], 2, 'other placeholders'],
	['%s word', ['a', 'b', 'c', '%s d', '%s e', '%s f'], 6, undefined],
	['post', ['objava', ' '], undefined, 'an empty form'],
])('judges %j translated as %j', (key, forms, wanted, fault) => {
	expect(faultOf(key, forms, wanted)).toBe(fault);
});
