import { createI18n } from './create-i18n';
import { createPerLocale } from './per-locale';

export { createI18n, setCatalogueLocale } from './create-i18n';
export type { I18n, LocaleData } from './create-i18n';
export { getPluralRule } from './plural-forms';
export { sprintf } from './sprintf';

/** The shared translation engine of all packages, whose functions this module exports. */
export const defaultI18n = createI18n();

export const {
	__,
	_x,
	_n,
	_nx,
	isRTL,
	hasTranslation,
	setLocaleData,
	resetLocaleData,
	getLocaleData,
	subscribe,
} = defaultI18n;

export const perLocale = createPerLocale(defaultI18n.subscribe);
