export type PageMessage = Readonly<Record<string, unknown>>;

/** What the page has posted, if it is a record; a page may post anything. */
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

/** Beyond this a page only grows because its view does. */
const HIGHEST = 50_000;

/** The height that the message reports for the page, if it is one that a view can have. */
export function getReportedHeight({ action, height }: PageMessage): number | undefined {
	return action === 'resize' && typeof height === 'number' && height >= 0 && height <= HIGHEST
		? height
		: undefined;
}
