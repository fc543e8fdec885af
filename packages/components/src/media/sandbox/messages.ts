export type PageMessage = Readonly<Record<string, unknown>>;

/**
 * Parses a message from the page. Returns undefined unless the message is an object: a page may post
 * anything.
 */
export function readMessage(text: string): PageMessage | undefined {
	try {
		const message: unknown = JSON.parse(text);
		return typeof message === 'object' && !Array.isArray(message)
			? ((message ?? undefined) as PageMessage | undefined)
			: undefined;
	} catch {
		return undefined;
	}
}

/** The maximal height of a page in points. A page that reports more grows only because its view grows too. */
const HIGHEST = 50_000;

/**
 * Returns the height that a message reports for the page, or undefined if there is none that a view can have.
 */
export function getReportedHeight({ action, height }: PageMessage): number | undefined {
	return action === 'resize' && typeof height === 'number' && height >= 0 && height <= HIGHEST
		? height
		: undefined;
}
