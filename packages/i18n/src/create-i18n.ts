import { getPluralRule, type PluralRule } from './plural-forms';

/**
 * The translations of one text domain. A key is the source text, or a context, U+0004 and the source text.
 * The value has one translation, or one for each plural form of the language.
 */
export type LocaleData = Readonly<Record<string, readonly string[]>>;

export interface I18n {
	/** Returns the translation of the text, or the text itself if there is none. */
	__: (text: string, domain?: string) => string;
	/** Like `__`, for a text that has different meanings in different contexts. */
	_x: (text: string, context: string, domain?: string) => string;
	/**
	 * Returns the translated form for the count. Without a translation, returns the singular for 1 and the
	 * plural for any other count.
	 */
	_n: (single: string, plural: string, count: number, domain?: string) => string;
	_nx: (single: string, plural: string, count: number, context: string, domain?: string) => string;
	/** Whether the language of the default domain is written from right to left. */
	isRTL: () => boolean;
	hasTranslation: (text: string, context?: string, domain?: string) => boolean;
	/** Adds translations to a domain. They replace existing ones with the same key. */
	setLocaleData: (data: LocaleData, domain?: string) => void;
	/** Replaces all translations of a domain. */
	resetLocaleData: (data?: LocaleData, domain?: string) => void;
	getLocaleData: (domain?: string) => LocaleData;
	/** Calls `listener` each time translations are set, until the returned function is called. */
	subscribe: (listener: () => void) => () => void;
}

interface Domain {
	data: LocaleData;
	pluralRule: PluralRule;
}

const EMPTY: LocaleData = Object.freeze({});

const locales = new WeakMap<LocaleData, string>();

/** Sets the language of the translations, whose rule then chooses among plural forms. */
export function setCatalogueLocale(data: LocaleData, locale: string): void {
	locales.set(data, locale);
}

const keyInContext = (context: string, text: string) => `${context}\u0004${text}`;

/** Creates a translation engine with its own text domains. */
export function createI18n(): I18n {
	const domains = new Map<string, Domain>();
	const listeners = new Set<() => void>();
	// The answer of `isRTL`, which nearly every view calls at every rendering.
	let rightToLeft = false;

	function translate(key: string, domain: string): string | undefined {
		return domains.get(domain)?.data[key]?.[0];
	}

	function translateCount(
		key: string,
		single: string,
		plural: string,
		count: number,
		domain: string,
	): string {
		const known = domains.get(domain);
		return known?.data[key]?.[known.pluralRule(count)] || (count === 1 ? single : plural);
	}

	function install(domain: string, data: LocaleData, pluralRule: PluralRule): void {
		domains.set(domain, { data, pluralRule });
		rightToLeft = translate(keyInContext('text direction', 'ltr'), 'default') === 'rtl';
		for (const listener of [...listeners]) {
			listener();
		}
	}

	return {
		__: (text, domain = 'default') => translate(text, domain) || text,
		_x: (text, context, domain = 'default') =>
			translate(keyInContext(context, text), domain) || text,
		_n: (single, plural, count, domain = 'default') =>
			translateCount(single, single, plural, count, domain),
		_nx: (single, plural, count, context, domain = 'default') =>
			translateCount(keyInContext(context, single), single, plural, count, domain),
		isRTL: () => rightToLeft,
		hasTranslation(text, context, domain = 'default') {
			return Boolean(translate(context ? keyInContext(context, text) : text, domain));
		},
		setLocaleData(data, domain = 'default') {
			const known = domains.get(domain);
			const locale = locales.get(data);
			install(
				domain,
				known && known.data !== EMPTY ? { ...known.data, ...data } : data,
				known && locale === undefined ? known.pluralRule : getPluralRule(locale),
			);
		},
		resetLocaleData(data = EMPTY, domain = 'default') {
			install(domain, data, getPluralRule(locales.get(data)));
		},
		getLocaleData: (domain = 'default') => domains.get(domain)?.data ?? EMPTY,
		subscribe(listener) {
			listeners.add(listener);
			return () => {
				listeners.delete(listener);
			};
		},
	};
}
