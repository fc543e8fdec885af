import {
	getLocaleData,
	resetLocaleData,
	setCatalogueLocale,
	setLocaleData,
	type LocaleData,
} from '@veltrane/i18n';
import type { GetTranslation, TranslationCatalogue } from '@veltrane/languages';
import type { HostTranslations } from './host-props';

/** The text domain of a plug-in and the lookup of its catalogues. */
export interface PluginTranslation {
	domain?: string;
	getTranslation: GetTranslation;
}

interface Installation {
	domain: string;
	data: LocaleData;
	/** The domain's translations before `data` was installed. */
	covered: LocaleData;
}

const installations: Installation[] = [];

const toCatalogue = (translations: HostTranslations): TranslationCatalogue =>
	Object.fromEntries(
		Object.entries(translations).map(([text, forms]) => [
			text,
			typeof forms === 'string' ? [forms] : forms,
		]),
	);

/**
 * Installs the translations of the host's language in every text domain, in place of those of the previous
 * call. The host's own translations take precedence over the domain's catalogue. A domain without either
 * shows its source texts.
 */
export function setupLocale(
	locale: string | undefined,
	hostTranslations: HostTranslations | undefined,
	getTranslation: GetTranslation,
	pluginTranslations: readonly PluginTranslation[] = [],
): void {
	removeInstalled();

	// All domains share one code: if one of them has no catalogue for the region, the later ones use the code
	// without the region too.
	let code = locale?.toLowerCase();
	const ofHost = hostTranslations && toCatalogue(hostTranslations);
	let isKnown = !code || /^en([-_]|$)/.test(code);
	const domains: PluginTranslation[] = [{ getTranslation }, ...pluginTranslations];
	for (const { domain = 'default', getTranslation } of domains) {
		let catalogue = getTranslation(code);
		if (code && !catalogue) {
			code = code.replace(/[-_][a-z]+$/, '');
			catalogue = getTranslation(code);
		}
		isKnown ||= catalogue !== undefined;
		const data = ofHost ? { ...catalogue, ...ofHost } : catalogue;
		if (data) {
			if (code) {
				setCatalogueLocale(data, code);
			}
			installations.push({ domain, data, covered: getLocaleData(domain) });
			setLocaleData(data, domain);
		}
	}
	if (!isKnown) {
		console.warn(`There is no catalogue for the locale "${locale}".`);
	}
}

/**
 * Removes the installed translations, the latest first. Translations that other code has added since then
 * stay.
 */
function removeInstalled(): void {
	for (let last = installations.pop(); last; last = installations.pop()) {
		const { domain, data, covered } = last;
		const added = Object.entries(getLocaleData(domain)).filter(
			([key, forms]) => data[key] !== forms,
		);
		resetLocaleData({ ...covered, ...Object.fromEntries(added) }, domain);
	}
}
