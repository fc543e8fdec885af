import { __, _n, getLocaleData, isRTL, resetLocaleData, setLocaleData } from '@veltrane/i18n';
import { createLookup, type LocaleCode } from '@veltrane/languages';
import { beforeEach, expect, it, vi } from 'vitest';
import { setupLocale } from './setup-locale';

/** Creates a lookup whose catalogues translate "language" into the code of their own language. */
const lookup = (codes: LocaleCode[]) =>
	createLookup(Object.fromEntries(codes.map((code) => [code, () => ({ language: [code] })])));

const codes: LocaleCode[] = ['de', 'en-gb', 'nl', 'nl-be', 'pt', 'pt-br', 'zh-cn'];
const plugins = ['zephra', 'layout-grid'].map((domain) => ({
	domain,
	getTranslation: lookup(codes),
}));

const languages = () =>
	['default', 'zephra', 'layout-grid'].map((domain) => __('language', domain));

let warnings: string[];

beforeEach(() => {
	warnings = [];
	vi.spyOn(console, 'warn').mockImplementation((message: string) => void warnings.push(message));
	setupLocale(undefined, undefined, () => undefined);
});

it.each<[string | undefined, string, string, string]>([
	['EN-GB', 'en-gb', 'en-gb', 'en-gb'],
	['pt-BR', 'pt-br', 'pt-br', 'pt-br'],
	['pt_BR', 'pt', 'pt', 'pt'],
	['nl_BE', 'nl', 'nl', 'nl'],
	['de_DE_formal', 'language', 'de', 'de'],
	['zh_CN', 'language', 'language', 'language'],
	['es-419', 'language', 'language', 'language'],
	['en-US', 'language', 'language', 'language'],
	['constructor', 'language', 'language', 'language'],
	['', 'language', 'language', 'language'],
	[undefined, 'language', 'language', 'language'],
])('the locale %s', (locale, ...expected) => {
	setupLocale(locale, undefined, lookup(codes), plugins);
	expect(languages()).toEqual(expected);
	const isUnknown = ['zh_CN', 'es-419', 'constructor'].includes(locale ?? '');
	expect(warnings.length).toBe(isUnknown ? 1 : 0);
});

it("lays the host's translations over every domain, with or without a catalogue", () => {
	const host = { language: ['host'], '%d file': ['%d plik', '%d pliki', '%d plików'] };
	setupLocale('de', { language: 'host' }, lookup(codes), plugins);
	expect(languages()).toEqual(['host', 'host', 'host']);
	setupLocale('pl', host, lookup(codes), plugins);
	expect([languages(), _n('%d file', '%d files', 5)]).toEqual([
		['host', 'host', 'host'],
		'%d plików',
	]);
});

it('leaves nothing of the last language, and all that others installed', () => {
	setLocaleData({ before: ['kept'], language: ['covered'] });
	setupLocale('ar', { 'text direction\u0004ltr': ['rtl'] }, lookup(['ar']), plugins);
	setLocaleData({ later: ['kept'] });
	expect([__('language'), isRTL()]).toEqual(['ar', true]);

	setupLocale('en', undefined, lookup(codes), plugins);
	expect([getLocaleData(), isRTL()]).toEqual([
		{ before: ['kept'], language: ['covered'], later: ['kept'] },
		false,
	]);
	expect(languages().slice(1)).toEqual(['language', 'language']);
	resetLocaleData();
});
