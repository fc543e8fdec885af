/** The content of a file in which a pattern is moved between sites. */
export interface PatternFile {
	title: string;
	/** The pattern's blocks, written as in a post. */
	content: string;
	syncStatus?: string;
}

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** Returns the pattern in the text of a file. Throws if there is none. */
export function readPatternFile(text: string): PatternFile {
	let parsed: Record<string, unknown> | null;
	try {
		parsed = JSON.parse(text);
	} catch (cause) {
		throw new Error('Invalid JSON file', { cause });
	}
	const { __file: kind, title, content, syncStatus } = parsed ?? {};
	if (
		kind !== 'vt_block' ||
		!isText(title) ||
		!isText(content) ||
		(syncStatus && !isText(syncStatus))
	) {
		throw new Error('Invalid pattern JSON file');
	}
	return { title, content, syncStatus: isText(syncStatus) ? syncStatus : undefined };
}
