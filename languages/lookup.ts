import type { LocaleData } from '@veltrane/i18n';

/** The codes a catalogue can have. English itself has none: it is the source language. */
export const LOCALE_CODES = [
	'ar', 'bg', 'bo', 'ca', 'cs', 'cy', 'da', 'de', 'en-au', 'en-ca',
	'en-gb', 'en-nz', 'en-za', 'el', 'es', 'es-ar', 'es-cl', 'es-cr', 'fa', 'fr',
	'gl', 'he', 'hr', 'hu', 'id', 'is', 'it', 'ja', 'ka', 'ko',
	'nb', 'nl', 'nl-be', 'pl', 'pt', 'pt-br', 'ro', 'ru', 'sk', 'sq',
	'sr', 'sv', 'th', 'tr', 'uk', 'ur', 'vi', 'zh-cn', 'zh-tw',
] as const;

export type LocaleCode = (typeof LOCALE_CODES)[number];

/** The texts of one domain in one language; an empty list stands for a text that has no translation. */
export type TranslationCatalogue = LocaleData;

/** The domain's catalogue for exactly this code, or nothing: codes are neither lower-cased nor shortened. */
export type GetTranslation = (locale?: string) => TranslationCatalogue | undefined;

/** Builds a catalogue when its language is first asked for, so that a start pays for one language and not for all. */
function keepBuilt(build: (locale: string) => TranslationCatalogue | undefined): GetTranslation {
	const built = new Map<string, TranslationCatalogue>();
	return (locale = '') => {
		const catalogue = built.get(locale) ?? build(locale);
		if (catalogue) built.set(locale, catalogue);
		return catalogue;
	};
}

/** Makes a domain's lookup from a function for each language that builds its catalogue. */
export const createLookup = (
	catalogues: Partial<Record<LocaleCode, () => TranslationCatalogue>>,
): GetTranslation =>
	keepBuilt((locale) =>
		Object.hasOwn(catalogues, locale) ? catalogues[locale as LocaleCode]?.() : undefined,
	);

/** A text domain as it is stored: its keys once, and for each language the entries that it translates. */
export interface Domain {
	keys: () => readonly string[];
	translations: Partial<Record<LocaleCode, () => Record<string, readonly string[]>>>;
}

const UNTRANSLATED: readonly string[] = [];

/** The lookup of a domain that has a catalogue with every key in every language, translated or not. */
export const createDomainLookup = ({ keys, translations }: Domain): GetTranslation =>
	keepBuilt((locale) => {
		if (!(LOCALE_CODES as readonly string[]).includes(locale)) return undefined;
		// Only what is missing is added to what the language brings: a start waits for it.
		const catalogue: Record<string, readonly string[]> = translations[locale as LocaleCode]?.() ?? {};
		for (const key of keys()) catalogue[key] ??= UNTRANSLATED;
		return catalogue;
	});
