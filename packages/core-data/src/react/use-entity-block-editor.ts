import type { Block } from '@veltrane/blocks';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { useLayoutEffect, useMemo, useRef } from 'react';
import type { Args } from '../actions/thunk';
import type { RecordKey } from '../entities/types';
import { unlock } from '../lock-unlock';
import type { BlocksEditOptions } from '../post-content/edit-blocks';
import { store } from '../store';
import { useEntityId } from './entity-provider';

type Edit = (blocks: Block[], options?: BlocksEditOptions) => void;

interface EntityBlocksOptions {
	/** Absent: the record that the nearest provider names. */
	id?: RecordKey | null;
	/** Keeps the blocks as they are while somebody writes the record's text, until that is made into blocks. */
	isHeld?: boolean;
}

/**
 * A record's blocks and how a block editor changes them: `onInput` takes changes that more of their kind
 * may follow, `onChange` those that undo stops at.
 */
export function useEntityBlockEditor(
	kind: string,
	name: string,
	{ id, isHeld = false }: EntityBlocksOptions = {},
): [blocks: Block[] | undefined, onInput: Edit, onChange: Edit] {
	const providedId = useEntityId(kind, name);
	const key = id ?? providedId;
	const latest = useRef<Block[]>(undefined);
	// In an object: a list counts as another one even when it holds the same blocks.
	const { blocks } = useSelect(
		(select) => {
			if (key === undefined) {
				return { blocks: undefined };
			}
			const { getEntityBlocks, getEntityRecordEdits } = unlock<Args['select']>(select(store));
			const isText = isHeld && !getEntityRecordEdits(kind, name, key)?.blocks;
			return { blocks: (isText && latest.current) || getEntityBlocks(kind, name, key) };
		},
		[kind, name, key, isHeld],
	);
	useLayoutEffect(() => {
		latest.current = blocks;
	}, [blocks]);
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
