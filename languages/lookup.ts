import type { LocaleData } from '@veltrane/i18n';

/** The codes a catalogue can have. English itself has none: it is the source language. */
export type LocaleCode =
	| 'ar' | 'bg' | 'bo' | 'ca' | 'cs' | 'cy' | 'da' | 'de' | 'en-au' | 'en-ca'
	| 'en-gb' | 'en-nz' | 'en-za' | 'el' | 'es' | 'es-ar' | 'es-cl' | 'es-cr' | 'fa' | 'fr'
	| 'gl' | 'he' | 'hr' | 'hu' | 'id' | 'is' | 'it' | 'ja' | 'ka' | 'ko'
	| 'nb' | 'nl' | 'nl-be' | 'pl' | 'pt' | 'pt-br' | 'ro' | 'ru' | 'sk' | 'sq'
	| 'sr' | 'sv' | 'th' | 'tr' | 'uk' | 'ur' | 'vi' | 'zh-cn' | 'zh-tw';

/** The texts of one domain in one language; an empty list stands for a text that has no translation. */
export type TranslationCatalogue = LocaleData;

/** The domain's catalogue for exactly this code, or nothing: codes are neither lower-cased nor shortened. */
export type GetTranslation = (locale?: string) => TranslationCatalogue | undefined;

/**
 * Makes a domain's lookup. Each catalogue comes as a function that builds it, called when the
 * language is first asked for, so that a start pays for one language and not for all.
 */
export function createLookup(
	catalogues: Partial<Record<LocaleCode, () => TranslationCatalogue>>,
): GetTranslation {
	const sources = new Map<string | undefined, () => TranslationCatalogue>(Object.entries(catalogues));
	const built = new Map<string | undefined, TranslationCatalogue | undefined>();
	return (locale) => {
		if (!built.has(locale)) {
			const build = sources.get(locale);
			if (!build) {
				return undefined;
			}
			built.set(locale, build());
		}
		return built.get(locale);
	};
}
