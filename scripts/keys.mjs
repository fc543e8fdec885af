// Brings the key lists in `languages/` up to date with the code, drops the translations of texts that
// are gone, and puts the others into the order of the list.
import {
	keysFor,
	localesOf,
	printEntries,
	readCatalogue,
	readKeys,
	writeCatalogue,
	writeKeys,
} from './catalogues/files.mjs';
import { SCOPES } from './catalogues/scope.mjs';
import { collectTexts } from './catalogues/texts.mjs';

const texts = collectTexts();
for (const domain of Object.keys(SCOPES)) {
	const before = readKeys(domain);
	const keys = keysFor(domain, texts);
	writeKeys(domain, keys);

	const gone = before.filter((key) => !keys.includes(key));
	for (const locale of localesOf(domain)) {
		const entries = JSON.parse(readCatalogue(domain, locale));
		writeCatalogue(domain, locale, printEntries(entries, keys));
	}
	const added = keys.length - (before.length - gone.length);
	console.log(`${domain}: ${keys.length} keys, ${added} new, ${gone.length} gone`);
	for (const key of gone) console.log(`  gone: ${JSON.stringify(key)}`);
}
