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

/** An anchor that says what the heading says, and that no other heading has. */
export function generateAnchor(
	registry: Registry,
	clientId: string,
	content: string,
): string | undefined {
	const slug = getSlug(content);
	if (!slug) {
		return undefined;
	}
	// Of the store: most headings of a long post have no view.
	const { getBlockAttributes, getBlocksByName } = registry.select(blockEditorStore);
	const others = getBlocksByName('core/heading').filter((id) => id !== clientId);
	const taken = new Set(others.map((id) => getBlockAttributes(id)?.anchor));
	let anchor = slug;
	for (let number = 1; taken.has(anchor); number++) {
		anchor = `${slug}-${number}`;
	}
	return anchor;
}
