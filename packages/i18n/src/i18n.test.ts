/*
 * Checks translation lookup, change listeners, plural forms and placeholder filling through the
 * package's entry module, and cached label tables through their own. Tests that need translations
 * create their own engine, so the shared one gets no data here. Tables list inputs with expected
 * results; in the first one the lookups already run while the table is built.
 */
import { describe, expect, it } from 'vitest';
import { createI18n, getPluralRule, setCatalogueLocale, sprintf } from './index';
import { createPerLocale } from './per-locale';

describe('translations', () => {
	const i18n = createI18n();
	i18n.setLocaleData({
		Post: ['Beitrag'],
		'verb\u0004Post': ['Veröffentlichen'],
		Undone: [],
		Blank: [''],
		'%d block': ['%d Block', '%d Blöcke'],
		'%d word': ['%d Wort'],
		'list\u0004%d item': ['%d Punkt', '%d Punkte'],
	});
	i18n.setLocaleData({ Post: ['Anders'] }, 'zephra');

	// A missing form falls back to the call's own text: "%d word" has one form, so a count of 2
	// gives "%d words". "constructor" and "__proto__" must not find members that plain objects
	// inherit.
	it.each([
		[i18n.__('Post'), 'Beitrag'],
		[i18n.__('Post', 'zephra'), 'Anders'],
		[i18n.__('Post', 'unknown'), 'Post'],
		[i18n._x('Post', 'verb'), 'Veröffentlichen'],
		[i18n._x('Post', 'noun'), 'Post'],
		[i18n.__('Undone'), 'Undone'],
		[i18n.__('Blank'), 'Blank'],
		[i18n.__('constructor'), 'constructor'],
		[i18n.__('__proto__'), '__proto__'],
		[i18n._n('%d block', '%d blocks', 1), '%d Block'],
		[i18n._n('%d block', '%d blocks', 0), '%d Blöcke'],
		[i18n._n('%d word', '%d words', 1), '%d Wort'],
		[i18n._n('%d word', '%d words', 2), '%d words'],
		[i18n._n('%d row', '%d rows', 1), '%d row'],
		[i18n._n('%d row', '%d rows', 0), '%d rows'],
		[i18n._nx('%d item', '%d items', 3, 'list'), '%d Punkte'],
	])('%s', (actual, expected) => expect(actual).toBe(expected));

	it('adds to a domain or replaces it, and tells its listeners', () => {
		const own = createI18n();
		let changes = 0;
		const stop = own.subscribe(() => changes++);
		own.setLocaleData({ a: ['1'], 'text direction\u0004ltr': ['rtl'] });
		own.setLocaleData({ b: ['2'] });
		expect([own.__('a'), own.__('b'), own.isRTL(), own.hasTranslation('a')]).toEqual([
			'1',
			'2',
			true,
			true,
		]);
		own.resetLocaleData();
		expect([own.__('a'), own.isRTL(), own.hasTranslation('a')]).toEqual(['a', false, false]);
		stop();
		own.setLocaleData({ a: ['1'] });
		// Two additions and one reset make three. The last addition comes after `stop()`.
		expect(changes).toBe(3);
	});

	it('builds tables of labels when asked, and again in another language only', () => {
		const own = createI18n();
		const perLocale = createPerLocale(own.subscribe);
		const sides = perLocale(() => [own.__('Left'), own.__('Right')]);
		own.setLocaleData({ Left: ['Links'] });
		expect(sides()).toEqual(['Links', 'Right']);
		// `build` makes a new array on each run, so getting the same array twice shows that it
		// didn't run again.
		expect(sides()).toBe(sides());
		own.resetLocaleData();
		expect(sides()).toEqual(['Left', 'Right']);
	});

	it('picks forms by the language the catalogue is known to be in', () => {
		const own = createI18n();
		const catalogue = { file: ['plik', 'pliki', 'plików'] };
		setCatalogueLocale(catalogue, 'pl');
		own.setLocaleData(catalogue);
		// Adding a catalogue without a known language must keep the Polish rule. It gives 5 the
		// form 2, where the default rule would give 1.
		own.setLocaleData({ other: ['inny'] });
		expect([1, 3, 5, 22].map((count) => own._n('file', 'files', count))).toEqual([
			'plik',
			'pliki',
			'plików',
			'pliki',
		]);
	});
});

// Each pair is a count and the index of the plural form for this count.
it.each<[string, [number, number][]]>([
	[
		'de en-gb cy es-ar pt zz',
		[
			[0, 1],
			[1, 0],
			[2, 1],
		],
	],
	[
		'bo fa id ja ko th vi zh zh-cn zh-tw',
		[
			[0, 0],
			[1, 0],
			[7, 0],
		],
	],
	[
		'fr fr_CA pt-br',
		[
			[0, 0],
			[1, 0],
			[2, 1],
		],
	],
	[
		'cs sk',
		[
			[0, 2],
			[1, 0],
			[2, 1],
			[4, 1],
			[5, 2],
			[22, 2],
		],
	],
	[
		'hr ru sr uk',
		[
			[0, 2],
			[1, 0],
			[11, 2],
			[21, 0],
			[3, 1],
			[13, 2],
			[104, 1],
			[112, 2],
			[25, 2],
		],
	],
	[
		'pl',
		[
			[0, 2],
			[1, 0],
			[21, 2],
			[22, 1],
			[12, 2],
			[5, 2],
		],
	],
	[
		'ro',
		[
			[0, 1],
			[1, 0],
			[19, 1],
			[20, 2],
			[100, 2],
			[101, 1],
		],
	],
	[
		'ar',
		[
			[0, 0],
			[1, 1],
			[2, 2],
			[3, 3],
			[110, 3],
			[11, 4],
			[99, 4],
			[100, 5],
			[102, 5],
		],
	],
])('plural forms of %s', (locales, cases) => {
	for (const locale of locales.split(' ')) {
		// "fr_CA" has no entry and falls back to "fr", while "pt-br" has its own and differs from
		// "pt" at 0.
		const rule = getPluralRule(locale);
		expect([locale, ...cases.map(([count]) => rule(count))]).toEqual([
			locale,
			...cases.map(([, form]) => form),
		]);
	}
});

// 99.9 is cut to 99, not rounded. "$&" must come out literally, although it has a meaning in
// replacement strings.
it.each<[string, (string | number)[], string]>([
	['%s is %d%%', ['Done', 99.9], 'Done is 99%'],
	['%2$s before %1$s', ['a', 'b'], 'b before a'],
	['%1$d of %2$d', ['3', 4], '3 of 4'],
	['%s and %s', ['$& one'], '$& one and %s'],
	['100% sure', [], '100% sure'],
])('sprintf fills %j with %j', (format, values, expected) => {
	expect(sprintf(format, ...values)).toBe(expected);
});
