import { createBody } from '@veltrane/html';
import { RichTextData } from '@veltrane/rich-text';
import { isSafeAttribute } from '@veltrane/url';
import { readSavedAttribute } from '../attributes/matchers';
import { sanitizeAttributes } from '../attributes/sanitize';
import { flattenBlocks, rebuildBlocks } from '../creation/every-block';
import { deepFilterHTML, dropComments } from '../raw-handling/filters';
import { getBlockType } from '../registration/registry';
import { getSaveContent } from '../serialize/save';
import type { Block, BlockAttributeValues } from '../types';
import { dropWhatActs } from './elements';
import { disarmAttributes, disarmRecord } from './settings';

/** What stood in a block's HTML, rather than in its comment, where no filter of HTML has seen it. */
function readSourced({ name, attributes }: Block): BlockAttributeValues {
	const schemas = getBlockType(name)?.attributes ?? {};
	const isSourced = ([key]: [string, unknown]) => schemas[key]?.source !== undefined;
	return Object.fromEntries(Object.entries(attributes).filter(isSourced));
}

/** The HTML that readers see of a block already, without its inner blocks. */
function writeSeen(block: Block): string {
	try {
		return getSaveContent(block.name, block.isValid ? block.attributes : readSourced(block));
	} catch {
		return '';
	}
}

/** Tells of a value that acts whether it does so in the HTML already: as markup, or as an address there. */
function readActing(html: string): (value: unknown) => boolean {
	const tidy = (text: string) => deepFilterHTML(text, [dropComments]);
	const markup = tidy(html);
	const addresses = new Set<string>();
	for (const element of createBody(html).querySelectorAll('*')) {
		for (const { name } of element.attributes) {
			const value = readSavedAttribute(element, name)!;
			if (!isSafeAttribute(element.nodeName, name, value)) addresses.add(value);
		}
	}
	return (value) => {
		if (typeof value !== 'string' && !(value instanceof RichTextData)) return false;
		const text = String(value);
		return text.includes('<') ? markup.includes(tidy(text)) : addresses.has(text);
	};
}

/**
 * Blocks that were made of others, or of HTML: none of them does anything by itself that the HTML of these
 * didn't do. All else that was a value, in a comment or in an answer, passes the rule for pasted texts.
 */
export function disarmMade(
	made: readonly Block[],
	origins: readonly Block[],
	html = flattenBlocks(origins).map(writeSeen).join('\n'),
): Block[] {
	const isActing = readActing(html);
	const all = flattenBlocks(origins).filter(({ isValid }) => isValid);
	const wasThere = (name: string, key: string, value: unknown): boolean =>
		all.some((one) => one.name === name && one.attributes[key] === value) || isActing(value);

	return rebuildBlocks(made, (block, innerBlocks) => {
		const { name, attributes } = block;
		const type = getBlockType(name);
		const harmless = disarmAttributes(name, attributes, dropWhatActs);
		const changed = Object.keys(attributes).filter(
			(key) => harmless[key] !== attributes[key] && !wasThere(name, key, attributes[key]),
		);
		const isSame = innerBlocks.every((inner, index) => inner === block.innerBlocks[index]);
		// A damaged block is written as it came.
		if (!type || !block.isValid || changed.length === 0) {
			return isSame ? block : { ...block, innerBlocks };
		}
		const disarmed = { ...attributes };
		for (const key of changed) disarmed[key] = harmless[key];
		return { ...block, attributes: sanitizeAttributes(type, disarmed), innerBlocks };
	});
}

/** Whether any of the blocks has a value besides its texts that would act if it became markup. */
export function hidesAnything(blocks: readonly Block[]): boolean {
	return flattenBlocks(blocks).some(({ name, attributes }) => {
		const schemas = getBlockType(name)?.attributes ?? {};
		const isText = (key: string) =>
			/^(?:html|query|raw|rich-text)$/.test(schemas[key]?.source ?? '');
		const values = Object.fromEntries(Object.entries(attributes).filter(([key]) => !isText(key)));
		return disarmRecord(values, dropWhatActs) !== values;
	});
}
