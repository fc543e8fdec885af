// Brings the key lists in `languages/` up to date with the code, and drops the translations of texts that are gone.
import {
	keysFor,
	localesOf,
	readEntries,
	readKeys,
	writeEntries,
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
	for (const locale of gone.length > 0 ? localesOf(domain) : []) {
		const entries = Object.entries(readEntries(domain, locale));
		writeEntries(
			domain,
			locale,
			entries.filter(([key]) => keys.includes(key)),
		);
	}
	const added = keys.length - (before.length - gone.length);
	console.log(`${domain}: ${keys.length} keys, ${added} new, ${gone.length} gone`);
	for (const key of gone) console.log(`  gone: ${JSON.stringify(key)}`);
}
