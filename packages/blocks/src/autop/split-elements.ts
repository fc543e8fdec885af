/**
 * Splits HTML at the named elements: every second piece is such an element, the others are the text between
 * them. An element without an end tag stays part of that text.
 */
export function splitElements(html: string, tagNames: readonly string[]): string[] {
	const pieces: string[] = [];
	const start = new RegExp(`<(${tagNames.join('|')})(?=[\\s/>])`, 'gi');
	const ends = new Map<string, RegExp | null>();
	let at = 0;
	for (let tag = start.exec(html); tag; tag = start.exec(html)) {
		const name = tag[1]!.toLowerCase();
		const end = ends.get(name) ?? new RegExp(`</${name}\\s*>`, 'gi');
		if (ends.get(name) === null) continue;
		end.lastIndex = tag.index;
		// If there is no end tag after this element, there is none after the following ones either. So the
		// text isn't searched for it again.
		const isClosed = end.test(html);
		ends.set(name, isClosed ? end : null);
		if (!isClosed) continue;
		pieces.push(html.slice(at, tag.index), html.slice(tag.index, end.lastIndex));
		at = start.lastIndex = end.lastIndex;
	}
	pieces.push(html.slice(at));
	return pieces;
}
