import { store as blockEditorStore } from '@veltrane/block-editor/store';
import type { Registry } from '@veltrane/data';
import { create, getTextContent } from '@veltrane/rich-text';

const ACCENTS = /[\u0300-\u036F]/g;

const getSlug = (content: string): string =>
	getTextContent(create({ html: content }))
		.normalize('NFD')
		.replace(ACCENTS, '')
		.normalize('NFC')
		.replace(/[^\p{L}\p{N}]+/gu, '-')
		.toLowerCase()
		.replace(/^-|-$/g, '');

/** Returns an anchor that is made from the heading's text, and that no other heading has. */
export function generateAnchor(
	registry: Registry,
	clientId: string,
	content: string,
): string | undefined {
	const slug = getSlug(content);
	if (!slug) {
		return undefined;
	}
	// The anchors are read from the store, because most headings of a long post aren't mounted.
	const { getBlockAttributes, getBlocksByName } = registry.select(blockEditorStore);
	const others = getBlocksByName('core/heading').filter((id) => id !== clientId);
	const taken = new Set(others.map((id) => getBlockAttributes(id)?.anchor));
	let anchor = slug;
	for (let number = 1; taken.has(anchor); number++) {
		anchor = `${slug}-${number}`;
	}
	return anchor;
}
