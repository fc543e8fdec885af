import { useEffect, useRef, useState } from 'react';

/** The element that a format is written as, and whether the format is active at the selection. */
export interface AnchorSettings {
	tagName: string;
	className?: string | null;
	isActive?: boolean;
}

/**
 * The position of the selection. A format's popover is shown there if the selection is in no element of the
 * format.
 */
export interface VirtualAnchor {
	contextElement: HTMLElement;
	getBoundingClientRect(): DOMRect;
}

export const selectorOf = ({ tagName, className }: AnchorSettings): string =>
	className ? `${tagName}.${className}` : tagName;

/** The first range of the selection in the element's document. */
export function selectedRange({ ownerDocument }: Element): Range | undefined {
	const selection = ownerDocument.getSelection();
	return selection?.rangeCount ? selection.getRangeAt(0) : undefined;
}

/**
 * Returns the node in which the content of the range begins. If the range starts at the end of a text, that
 * is the next node.
 */
function firstNode({ startContainer, startOffset }: Range): Node {
	const isAtEnd = startContainer.nodeType === 3 && startOffset === (startContainer as Text).length;
	let node = (isAtEnd && startContainer.nextSibling) || startContainer;
	if (node !== startContainer) {
		while (node.firstChild) {
			node = node.firstChild;
		}
	}
	return node;
}

function formatElement(range: Range, editable: HTMLElement, selector: string): Element | undefined {
	const node = firstNode(range);
	const element = node.nodeType === 1 ? (node as Element) : node.parentElement;
	if (!element || element === editable || !editable.contains(element)) {
		return undefined;
	}
	const found = element.closest(selector);
	return found && found !== editable && editable.contains(found) ? found : undefined;
}

function anchorOf(
	editable: HTMLElement | null | undefined,
	selector: string,
): Element | VirtualAnchor | undefined {
	const range = editable && selectedRange(editable);
	if (!range) {
		return undefined;
	}
	return (
		formatElement(range, editable, selector) ?? {
			contextElement: editable,
			getBoundingClientRect: () =>
				(editable.contains(range.startContainer) ? range : editable).getBoundingClientRect(),
		}
	);
}

/**
 * Returns the anchor for a format's popover: the element of the format around the selection, or else the
 * selection itself.
 */
export function useAnchor({
	editableContentElement: editable,
	settings,
}: {
	editableContentElement: HTMLElement | null | undefined;
	settings: AnchorSettings;
}): Element | VirtualAnchor | undefined {
	const { isActive = false } = settings;
	const selector = selectorOf(settings);
	const [anchor, setAnchor] = useState(() => anchorOf(editable, selector));
	const wasActive = useRef(isActive);

	useEffect(() => {
		const hasToggled = wasActive.current !== isActive;
		wasActive.current = isActive;
		if (!editable) {
			return undefined;
		}
		const { ownerDocument } = editable;
		const update = () => setAnchor(anchorOf(editable, selector));
		const follow = () => ownerDocument.addEventListener('selectionchange', update);
		const rest = () => ownerDocument.removeEventListener('selectionchange', update);
		if (hasToggled || editable === ownerDocument.activeElement) {
			update();
			follow();
		}
		editable.addEventListener('focusin', follow);
		editable.addEventListener('focusout', rest);
		return () => {
			rest();
			editable.removeEventListener('focusin', follow);
			editable.removeEventListener('focusout', rest);
		};
	}, [editable, selector, isActive]);

	return anchor;
}
