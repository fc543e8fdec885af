import {
	getLocaleData,
	resetLocaleData,
	setCatalogueLocale,
	setLocaleData,
	type LocaleData,
} from '@veltrane/i18n';
import type { GetTranslation, TranslationCatalogue } from '@veltrane/languages';
import type { HostTranslations } from './host-props';

/** A plug-in's text domain and where its catalogues are found. */
export interface PluginTranslation {
	domain?: string;
	getTranslation: GetTranslation;
}

interface Installation {
	domain: string;
	data: LocaleData;
	/** What the domain held before. */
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
 * Puts every text domain into the host's language, in place of what the last call installed: the
 * domain's catalogue, with the host's own translations over it. A domain that has neither shows
 * its source texts.
 */
export function setupLocale(
	locale: string | undefined,
	hostTranslations: HostTranslations | undefined,
	getTranslation: GetTranslation,
	pluginTranslations: readonly PluginTranslation[] = [],
): void {
	removeInstalled();

	// One code for all domains: what one of them shortens stays short for those after it.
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

/** Takes back what was installed, last first; translations that others added since stay. */
function removeInstalled(): void {
	for (let last = installations.pop(); last; last = installations.pop()) {
		const { domain, data, covered } = last;
		const added = Object.entries(getLocaleData(domain)).filter(
			([key, forms]) => data[key] !== forms,
		);
		resetLocaleData({ ...covered, ...Object.fromEntries(added) }, domain);
	}
}
