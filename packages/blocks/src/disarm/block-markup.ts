import { DelimiterReader } from '../grammar/read-delimiter';
import { attributeTextOf, openerOf } from '../grammar/write-delimiters';
import { deepFilterHTML } from '../raw-handling/filters';
import { dropWhatRuns, filterBy } from './elements';
import { disarmAttributes } from './settings';

/**
 * Returns block markup without anything that runs. Returns undefined if the HTML contains no block comment,
 * or only one in an attribute. Any web page can put such markup on the clipboard, and blocks keep markup that
 * no schema describes.
 */
export function disarmBlockMarkup(html: string): string | undefined {
	const text = deepFilterHTML(html, [filterBy(dropWhatRuns)]);
	let disarmed = '';
	let at = 0;
	for (const delimiter = new DelimiterReader(text); delimiter.next();) {
		const { start, end, kind, name, attributes } = delimiter;
		if (kind === 'closer') continue;
		const attributeText = attributeTextOf(attributes && disarmAttributes(name, attributes));
		disarmed += text.slice(at, start) + openerOf(name, attributeText, kind === 'void');
		at = end;
	}
	return at > 0 ? disarmed + text.slice(at) : undefined;
}
