import type { Block } from '@veltrane/blocks';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { useMemo } from 'react';
import type { Args } from '../actions/thunk';
import type { RecordKey } from '../entities/types';
import { unlock } from '../lock-unlock';
import type { BlocksEditOptions } from '../post-content/edit-blocks';
import { store } from '../store';
import { useEntityId } from './entity-provider';

type Edit = (blocks: Block[], options?: BlocksEditOptions) => void;

/**
 * A record's blocks and how a block editor changes them: `onInput` takes changes that more of their kind
 * may follow, `onChange` those that undo stops at. Without an id, the record is the one that the nearest
 * provider names.
 */
export function useEntityBlockEditor(
	kind: string,
	name: string,
	{ id }: { id?: RecordKey | null } = {},
): [blocks: Block[] | undefined, onInput: Edit, onChange: Edit] {
	const providedId = useEntityId(kind, name);
	const key = id ?? providedId;
	// In an object: a list counts as another one even when it holds the same blocks.
	const { blocks } = useSelect(
		(select) => ({
			blocks:
				key === undefined
					? undefined
					: unlock<Args['select']>(select(store)).getEntityBlocks(kind, name, key),
		}),
		[kind, name, key],
	);
	const dispatch = useDispatch(store);
	const [onInput, onChange] = useMemo(() => {
		const { inputEntityBlocks, changeEntityBlocks } = unlock<Args['dispatch']>(dispatch);
		const bind =
			(edit: typeof inputEntityBlocks): Edit =>
			(newBlocks, options) => {
				if (key !== undefined) {
					edit(kind, name, key, newBlocks, options);
				}
			};
		return [bind(inputEntityBlocks), bind(changeEntityBlocks)];
	}, [dispatch, kind, name, key]);
	return [blocks, onInput, onChange];
}
