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
	/** The record's key. By default, the key that the nearest `EntityProvider` sets. */
	id?: RecordKey | null;
	/**
	 * Whether the user is editing the record as text. The blocks then stay as they are until the text is
	 * converted to blocks.
	 */
	isHeld?: boolean;
}

/**
 * Returns a record's blocks, and two functions through which a block editor changes them: `onInput` for
 * changes that may go on, such as typing, and `onChange` for changes that are undo steps of their own.
 */
export function useEntityBlockEditor(
	kind: string,
	name: string,
	{ id, isHeld = false }: EntityBlocksOptions = {},
): [blocks: Block[] | undefined, onInput: Edit, onChange: Edit] {
	const providedId = useEntityId(kind, name);
	const key = id ?? providedId;
	const latest = useRef<Block[]>(undefined);
	// `useSelect` compares the entries of what it gets. In an object, a new list counts as a change even if
	// it contains the same blocks.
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
