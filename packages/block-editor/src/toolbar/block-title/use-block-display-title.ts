import {
	type BlockLabelContext,
	__experimentalGetBlockLabel as getBlockLabel,
} from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { getBlockKind } from './block-kind';

export interface BlockTitleOptions {
	clientId?: string | null;
	/** In characters; a longer title ends in three dots. */
	maximumLength?: number;
	context?: BlockLabelContext;
}

const DOTS = '...';

function shorten(title: string, maximumLength: number): string {
	if (maximumLength <= 0 || title.length <= maximumLength) {
		return title;
	}
	const start = title.slice(0, maximumLength - DOTS.length);
	// An emoji is two characters long, and half of one can't be drawn.
	return start.replace(/[\uD800-\uDBFF]$/, '') + DOTS;
}

/** What a block is called: by its own words, or else as its variation or its type. */
export const useBlockDisplayTitle = ({
	clientId,
	maximumLength = 0,
	context,
}: BlockTitleOptions): string | null =>
	useSelect(
		(select) => {
			const kind = getBlockKind(select, clientId);
			if (!kind) {
				return null;
			}
			const { type, variation, attributes } = kind;
			const label = getBlockLabel(type, attributes, context);
			const title = label === type.title ? variation?.title || label : label;
			return shorten(title, maximumLength);
		},
		[clientId, maximumLength, context],
	);
