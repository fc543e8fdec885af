// Updates `languages/` to the texts in the code: writes the key lists, removes the translations of texts that
// are gone, sorts the others by the key list, and writes the modules that import the catalogues. `--renamed
// "old" "new"` keeps the translations of a corrected text and can be given several times.
import {
	carryOver,
	keysFor,
	localesOf,
	printEntries,
	readCatalogue,
	readKeys,
	textIn,
	writeCatalogue,
	writeKeys,
	writeTranslations,
} from './catalogues/files.mjs';
import { SCOPES } from './catalogues/scope.mjs';
import { collectTexts } from './catalogues/texts.mjs';

const texts = collectTexts();

/** @type {Map<string, string>} */
const renamed = new Map();
const options = process.argv.slice(2);
while (options.length > 0) {
	const [option, before, after] = options.splice(0, 3);
	if (option !== '--renamed' || !before || !texts.some(({ key }) => textIn(key) === after)) {
		throw new Error('Give `--renamed "old" "new"`, the new text as the code has it.');
	}
	renamed.set(before, /** @type {string} */ (after));
}

let lost = 0;
for (const domain of Object.keys(SCOPES)) {
	const before = readKeys(domain);
	const keys = keysFor(domain, texts);
	const gone = before.filter((key) => !keys.includes(key));
	writeKeys(domain, keys);
	writeTranslations(domain);

	const catalogues = localesOf(domain).map((locale) => {
		const entries = JSON.parse(readCatalogue(domain, locale));
		writeCatalogue(domain, locale, printEntries(carryOver(entries, gone, renamed), keys));
		return entries;
	});

	const added = keys.length - (before.length - gone.length);
	console.log(`${domain}: ${keys.length} keys, ${added} new, ${gone.length} gone`);
	for (const key of gone) {
		const translations = catalogues.filter((entries) => entries[key]).length;
		const after = renamed.get(textIn(key));
		if (!after) lost += translations;
		console.log(
			`  gone: ${JSON.stringify(key)}, its ${translations} translations ${after ? 'kept' : 'dropped'}`,
		);
	}
}
if (lost > 0) {
	console.log(
		'Was one only corrected? Take `languages/` back and run `npm run keys -- --renamed "old" "new"`.',
	);
}
