/** What was typed for the marks that iOS writes by itself in place of straight quotes and two hyphens. */
const KEYS: Readonly<Record<string, string>> = {
	'“': '"',
	'”': '"',
	'„': '"',
	'«': '"',
	'»': '"',
	'‘': "'",
	'’': "'",
	'‚': "'",
	'–': '--',
	'—': '--',
};

/** Matches a line that ends in a value of a shortcode, such as [gallery ids="1, or right before one. */
const SHORTCODE = /\[[a-z][^\]]*=("[^"]*|'[^']*)?$/i;

/** Whether what follows this HTML stands in a tag, a comment or a value of a shortcode. */
const endsInMarkup = (html: string): boolean =>
	html.lastIndexOf('<!--') > html.lastIndexOf('-->') ||
	/^<[!/a-z][^>]*$/i.test(html.slice(Math.max(0, html.lastIndexOf('<')))) ||
	SHORTCODE.test(html.slice(html.lastIndexOf('\n') + 1));

/**
 * Returns a changed HTML text with the quotes and hyphens that were typed in a tag, a comment or a shortcode, where
 * iOS has made curly quotes and dashes of them: React Native can't turn that off. What was pasted, what is typed
 * between the tags and what `before` had there stay as they are.
 *
 * The field may not have received `before` yet, so that marks which were straightened there are still curly in
 * `text`.
 */
export function straighten(before: string, text: string, caret: number): string {
	const behind = text.slice(caret);
	const end = before.length - behind.length;
	if (!before.endsWith(behind)) return text;
	// Mostly, one letter before the caret is new. Comparing whole parts is fast however long the text is.
	let at = Math.min(caret, end);
	for (let step = 16; !before.startsWith(text.slice(0, at)); step *= 2) at = Math.max(0, at - step);

	let html = text.slice(0, at);
	for (let place = at; place < caret; place++) {
		const letter = text[place]!;
		const key = KEYS[letter];
		const known = before.slice(at, Math.min(at + 2, end));
		if (known.startsWith(letter)) {
			html += letter;
			at++;
		} else if (key && known.startsWith(key) && endsInMarkup(html)) {
			html += key;
			at += key.length;
		} else {
			// A dash that replaced no hyphen comes from the keyboard.
			const isTyped = key && place === caret - 1 && (key !== '--' || known.startsWith('-'));
			return html + (isTyped && endsInMarkup(html) ? key : text.slice(place, caret)) + behind;
		}
	}
	return html + behind;
}
