import { renderToHTML } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';
import { isValidElement, type ReactElement, type ReactNode } from 'react';

import { getSaveElement } from '../serialize/save';
import { saving } from '../serialize/save-context';
import type { BlockAttributeValues, BlockType } from '../types';
import { isWhiteSpace } from '../validation/white-space';

/** Stands for the text that a save view was given. */
const SAMPLE = 'any text';

/** Whether a type saves just this HTML in the element of a block with these attributes. */
export type SavesText = (attributes: BlockAttributeValues, innerHTML: string) => boolean;

/**
 * Runs the type's save view once with a text that nobody may look into, the attribute `textKey`. When
 * it saves the element round that text, it does so with any other, and what is left to ask of each
 * block is how its text is written. Gives nothing when the type may do otherwise.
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
		// A save view that looked into the text may save another one differently.
		if (isRead() || holders.length > 1) return undefined;
		if (saved !== startTag + (holder ? SAMPLE : '') + endTag) return undefined;
		// White space in an element that saves no text stands between inner blocks.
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

/** A text that knows whether anybody has looked into it. */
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

/** A copy of an element that got the text as one of its props. */
interface Holder {
	element: ReactElement;
	props: Record<string, unknown>;
	prop: string;
}

/** The tree with the sample in place of the elements that were given the text. */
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
