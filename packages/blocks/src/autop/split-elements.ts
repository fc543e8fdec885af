/**
 * Cuts HTML at the named elements: every second piece is one of them whole, the others are what
 * stands between. An element that never ends is left in its surroundings.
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
		// Where no end is found, none follows later either: the text isn't searched again.
		const isClosed = end.test(html);
		ends.set(name, isClosed ? end : null);
		if (!isClosed) continue;
		pieces.push(html.slice(at, tag.index), html.slice(tag.index, end.lastIndex));
		at = start.lastIndex = end.lastIndex;
	}
	pieces.push(html.slice(at));
	return pieces;
}
