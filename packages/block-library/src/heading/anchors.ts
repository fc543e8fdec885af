import { create, getTextContent } from '@veltrane/rich-text';

/** The anchors of the headings on the screen, by block, and how many blocks have each. */
const anchors = new Map<string, string>();
const uses = new Map<string, number>();

const count = (anchor: string, change: 1 | -1): void =>
	void uses.set(anchor, (uses.get(anchor) ?? 0) + change);

/** Notes which anchor a heading has; none when it has gone. */
export function setAnchor(clientId: string, anchor: string | undefined): void {
	const previous = anchors.get(clientId);
	if (previous !== undefined) {
		anchors.delete(clientId);
		count(previous, -1);
	}
	if (anchor) {
		anchors.set(clientId, anchor);
		count(anchor, 1);
	}
}

const ACCENTS = /[\u0300-\u036F]/g;

const getSlug = (content: string): string =>
	getTextContent(create({ html: content }))
		.normalize('NFD')
		.replace(ACCENTS, '')
		.normalize('NFC')
		.replace(/[^\p{L}\p{N}]+/gu, '-')
		.toLowerCase()
		.replace(/^-|-$/g, '');

/** An anchor that says what the heading says, and that no other heading has. */
export function generateAnchor(clientId: string, content: string): string | undefined {
	const slug = getSlug(content);
	if (!slug) {
		return undefined;
	}
	const isTaken = (anchor: string) =>
		(uses.get(anchor) ?? 0) > (anchors.get(clientId) === anchor ? 1 : 0);
	let anchor = slug;
	for (let number = 1; isTaken(anchor); number++) {
		anchor = `${slug}-${number}`;
	}
	return anchor;
}
