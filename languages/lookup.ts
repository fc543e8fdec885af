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

/** The texts of one domain in one language. A text without a translation has an empty list. */
export type TranslationCatalogue = LocaleData;

/**
 * Returns the domain's catalogue for a language code, or undefined. The code must match exactly: it is
 * neither lower-cased nor shortened.
 */
export type GetTranslation = (locale?: string) => TranslationCatalogue | undefined;

/**
 * Builds each catalogue when its language is first requested, so that the editor's start builds only one
 * language.
 */
function keepBuilt(build: (locale: string) => TranslationCatalogue | undefined): GetTranslation {
	const built = new Map<string, TranslationCatalogue>();
	return (locale = '') => {
		const catalogue = built.get(locale) ?? build(locale);
		if (catalogue) built.set(locale, catalogue);
		return catalogue;
	};
}

/** Creates a domain's lookup from functions that each build the catalogue of one language. */
export const createLookup = (
	catalogues: Partial<Record<LocaleCode, () => TranslationCatalogue>>,
): GetTranslation =>
	keepBuilt((locale) =>
		Object.hasOwn(catalogues, locale) ? catalogues[locale as LocaleCode]?.() : undefined,
	);

/** A text domain as it is stored: its keys once, and the translated entries of each language. */
export interface Domain {
	keys: () => readonly string[];
	translations: Partial<Record<LocaleCode, () => Record<string, readonly string[]>>>;
}

const UNTRANSLATED: readonly string[] = [];

/**
 * Creates the lookup of a domain. Every language has a catalogue with all keys of the domain, translated or
 * not.
 */
export const createDomainLookup = ({ keys, translations }: Domain): GetTranslation =>
	keepBuilt((locale) => {
		if (!(LOCALE_CODES as readonly string[]).includes(locale)) return undefined;
		// Adds the missing keys to the language's own object instead of copying it, because the editor's
		// start waits for this.
		const catalogue: Record<string, readonly string[]> = translations[locale as LocaleCode]?.() ?? {};
		for (const key of keys()) catalogue[key] ??= UNTRANSLATED;
		return catalogue;
	});
