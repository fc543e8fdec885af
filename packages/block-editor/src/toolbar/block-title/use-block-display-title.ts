import {
	type BlockLabelContext,
	__experimentalGetBlockLabel as getBlockLabel,
} from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { getBlockKind } from './block-kind';

export interface BlockTitleOptions {
	clientId?: string | null;
	/** The number of characters after which the title is cut off with three dots. */
	maximumLength?: number;
	context?: BlockLabelContext;
}

const DOTS = '...';

function shorten(title: string, maximumLength: number): string {
	if (maximumLength <= 0 || title.length <= maximumLength) {
		return title;
	}
	const start = title.slice(0, maximumLength - DOTS.length);
	// An emoji can consist of two characters. If the cut splits one, its first half is removed too.
	return start.replace(/[\uD800-\uDBFF]$/, '') + DOTS;
}

/** Returns a block's title: its own label, or else the title of its variation or type. */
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
