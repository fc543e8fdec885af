import { deprecated } from '@veltrane/deprecated';
import { useMemo } from 'react';
import type { RefObject } from 'react';
import { getActiveFormat } from '../formats/active-formats';
import type { RichTextValue } from '../value';
import { selectedRange, selectorOf } from './use-anchor';
import type { AnchorSettings } from './use-anchor';

/** Returns the element of the active format, or the selected range if the format isn't active. */
export function useAnchorRef({
	ref,
	value,
	settings,
}: {
	ref: RefObject<HTMLElement | null>;
	value: RichTextValue;
	settings: AnchorSettings & { name?: string };
}): Element | Range | undefined {
	deprecated('`useAnchorRef` hook', { since: '6.1', alternative: '`useAnchor` hook' });
	const selector = selectorOf(settings);
	const activeFormat = settings.name ? getActiveFormat(value, settings.name) : undefined;
	return useMemo(() => {
		const range = ref.current && selectedRange(ref.current);
		if (!range || !activeFormat) {
			return range ?? undefined;
		}
		const { startContainer } = range;
		let node: Node | null = (startContainer as Text).nextElementSibling ?? startContainer;
		while (node && node.nodeType !== 1) {
			node = node.parentNode;
		}
		return (node as Element | null)?.closest(selector) ?? undefined;
		// oxlint-disable-next-line react/exhaustive-deps -- the selection moves with start and end
	}, [activeFormat, value.start, value.end, selector]);
}
