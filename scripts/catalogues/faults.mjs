import { textIn } from './files.mjs';

/**
 * Lists the values that a text inserts. A translation may number plain placeholders, leave out the numbers,
 * or insert a number as a string, because all of that prints the same.
 *
 * @param {string} text
 */
function placeholdersOf(text) {
	let next = 0;
	return [...text.matchAll(/%(?:(\d)\$)?([sd])/g)].map(([, at, letter]) => ({
		value: at ? Number(at) : ++next,
		isNumber: letter === 'd',
	}));
}

/** @type {(text: string) => string} */
const valuesOf = (text) =>
	[...new Set(placeholdersOf(text).map(({ value }) => String(value)))].sort().join();

/** @type {(text: string) => string} */
const tagsOf = (text) => (text.match(/<\/?[a-z]+/gi) ?? []).sort().join();

/**
 * Returns why a translation can't be shown as it is, or undefined if it can.
 *
 * @param {string} key
 * @param {string[]} forms
 * @param {number} [formsWanted] the number of the language's plural forms, if the text has a plural
 */
export function faultOf(key, forms, formsWanted) {
	const source = textIn(key);
	if (forms.length === 0 || forms.some((form) => !form.trim())) return 'an empty form';
	if (formsWanted && forms.length !== formsWanted) return `not ${formsWanted} forms`;

	const texts = placeholdersOf(source).filter(({ isNumber }) => !isNumber);
	for (const [at, form] of forms.entries()) {
		// Languages with separate forms for exactly zero, one and two may write these counts as words.
		const isCountInWords = formsWanted === 6 && at < 3 && valuesOf(form) === '';
		if (valuesOf(form) !== valuesOf(source) && !isCountInWords) return 'other placeholders';
		if (
			placeholdersOf(form).some(
				(it) => it.isNumber && texts.some(({ value }) => value === it.value),
			)
		) {
			return 'a text printed as a number';
		}
		if (tagsOf(form) !== tagsOf(source)) return 'other tags';
	}
	return undefined;
}
