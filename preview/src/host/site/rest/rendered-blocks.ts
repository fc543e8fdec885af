const LINES: Readonly<Record<string, readonly string[]>> = {
	archives: ['May 2024', 'April 2024'],
	calendar: ['4 May: A morning by the sea'],
	'latest-comments': ['Ines on How we bake our bread', 'Tom on About'],
	rss: ['High water at noon', 'The ferry runs again', 'A seal in the lock'],
	'tag-cloud': ['sea', 'boats', 'morning'],
};

/** Returns the markup of a block that only the site can render, with as many lines as its attributes ask for. */
export function renderBlock(name: string, query: URLSearchParams): string {
	const count = ['itemsToShow', 'commentsToShow', 'numberOfTags']
		.map((key) => query.get(`attributes[${key}]`))
		.find(Boolean);
	const lines = LINES[name]?.slice(0, Number(count ?? Infinity)) ?? [];
	return lines.length > 0 ? `<ul>${lines.map((line) => `<li>${line}</li>`).join('')}</ul>` : '';
}
