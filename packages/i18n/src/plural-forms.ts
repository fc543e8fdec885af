/** Returns the index of the plural form for a count. */
export type PluralRule = (count: number) => number;

const single: PluralRule = () => 0;
const oneAndMore: PluralRule = (n) => (n === 1 ? 0 : 1);
const zeroIsOne: PluralRule = (n) => (n > 1 ? 1 : 0);
const oneFewMore: PluralRule = (n) => (n === 1 ? 0 : n >= 2 && n <= 4 ? 1 : 2);

const endsInFew = (n: number) => n % 10 >= 2 && n % 10 <= 4 && !(n % 100 >= 12 && n % 100 <= 14);
const byLastDigits: PluralRule = (n) => (n % 10 === 1 && n % 100 !== 11 ? 0 : endsInFew(n) ? 1 : 2);
const polish: PluralRule = (n) => (n === 1 ? 0 : endsInFew(n) ? 1 : 2);
const romanian: PluralRule = (n) =>
	n === 1 ? 0 : n === 0 || (n % 100 >= 1 && n % 100 <= 19) ? 1 : 2;
const arabic: PluralRule = (n) =>
	n <= 2 ? n : n % 100 >= 3 && n % 100 <= 10 ? 3 : n % 100 >= 11 ? 4 : 5;

/**
 * The rules by language code, in the order in which the catalogues list the plural forms. Languages that only
 * distinguish one from more aren't listed.
 */
const rules = new Map<string, PluralRule>([
	...['bo', 'fa', 'id', 'ja', 'ko', 'th', 'vi', 'zh'].map((code) => [code, single] as const),
	...['fr', 'pt-br'].map((code) => [code, zeroIsOne] as const),
	...['cs', 'sk'].map((code) => [code, oneFewMore] as const),
	...['hr', 'ru', 'sr', 'uk'].map((code) => [code, byLastDigits] as const),
	['pl', polish],
	['ro', romanian],
	['ar', arabic],
]);

/**
 * Returns the rule for a locale such as "pt-br", or else for its language. An unknown language gets the rule
 * that distinguishes one from more.
 */
export function getPluralRule(locale?: string): PluralRule {
	const code = (locale ?? '').toLowerCase();
	return rules.get(code) ?? rules.get(code.split(/[-_]/)[0]!) ?? oneAndMore;
}
