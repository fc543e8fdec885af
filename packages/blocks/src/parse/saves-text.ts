import { renderToHTML } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';
import { isValidElement, type ReactElement, type ReactNode } from 'react';

import { getSaveElement } from '../serialize/save';
import { saving } from '../serialize/save-context';
import type { BlockAttributeValues, BlockType } from '../types';
import { isWhiteSpace } from '../validation/white-space';

/** Takes the place of the block's text in the markup from the save view. */
const SAMPLE = 'any text';

/** Whether the block type saves exactly this inner HTML for a block with these attributes. */
export type SavesText = (attributes: BlockAttributeValues, innerHTML: string) => boolean;

/**
 * Runs the type's save view once. The attribute `textKey` then contains a text that notes whether the view
 * reads it. If the view puts an element around the text without reading it, it does the same with any other
 * text. So for each further block, only the saved text itself needs to be compared. Returns undefined if the
 * type may behave differently for other texts.
 */
export function findOutHowTextIsSaved(
	type: BlockType,
	attributes: BlockAttributeValues,
	textKey: string | undefined,
	startTag: string,
	endTag: string,
): SavesText | undefined {
	const { text, isRead } = createUnreadText();
	const holders: Holder[] = [];
	try {
		const element = getSaveElement(type, textKey ? { ...attributes, [textKey]: text } : attributes);
		const saved = renderToHTML(withSample(element, text, holders));
		const [holder] = holders;
		// If the save view has read the text, it may save another text differently.
		if (isRead() || holders.length > 1) return undefined;
		if (saved !== startTag + (holder ? SAMPLE : '') + endTag) return undefined;
		// If the type saves no text, the HTML may only contain white space between the inner blocks.
		if (!holder) return (_, html) => isWhiteSpace(html);
		const { element: elementOfText, props, prop } = holder;
		return (ownAttributes, html) => {
			saving.block = { type, attributes: ownAttributes, innerBlocks: [] };
			props[prop] = ownAttributes[textKey!];
			try {
				return renderToHTML(elementOfText) === html;
			} catch {
				return false;
			}
		};
	} catch {
		return undefined;
	}
}

/** Creates a text that notes whether the save view reads it. */
function createUnreadText(): { text: RichTextData; isRead: () => boolean } {
	let isRead = false;
	const note =
		<Args extends unknown[], Result>(look: (...args: Args) => Result) =>
		(...args: Args) => {
			isRead = true;
			return look(...args);
		};
	const handler: ProxyHandler<RichTextData> = {
		get: note(Reflect.get),
		has: note(Reflect.has),
		ownKeys: note(Reflect.ownKeys),
	};
	const text = new Proxy(RichTextData.empty(), handler);
	return { text, isRead: () => isRead };
}

/** A copy of an element that received the block's text as one of its props. */
interface Holder {
	element: ReactElement;
	props: Record<string, unknown>;
	prop: string;
}

/** Replaces the elements that received the text by the sample, and adds them to `holders`. */
function withSample(node: ReactNode, text: RichTextData, holders: Holder[]): ReactNode {
	if (Array.isArray(node)) return node.map((child) => withSample(child, text, holders));
	if (!isValidElement<Record<string, unknown>>(node)) return node;
	const { type, props } = node;
	const prop = Object.keys(props).find((name) => props[name] === text);
	if (prop) {
		const ownProps = { ...props };
		holders.push({ element: { ...node, props: ownProps }, props: ownProps, prop });
		return SAMPLE;
	}
	if (typeof type !== 'string') return node;
	const children = withSample(props.children as ReactNode, text, holders);
	return { ...node, props: { ...props, children } };
}
