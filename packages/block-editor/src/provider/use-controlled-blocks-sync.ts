import { useRegistry } from '@veltrane/data/react';
import { useLayoutEffect, useMemo } from 'react';
import { type BlocksOwner, BlocksSync } from './blocks-sync';

export interface ControlledBlocksProps extends BlocksOwner {
	/**
	 * The container whose inner blocks are in `value`. Without it, `value` contains the blocks of the whole
	 * post.
	 */
	clientId?: string;
}

/** Keeps the blocks in the store and those in `value` the same. Both can change at any time. */
export function useControlledBlocksSync(props: ControlledBlocksProps): void {
	const registry = useRegistry();
	const { clientId, value, selection, onChange, onInput } = props;
	const sync = useMemo(() => new BlocksSync(registry, clientId), [registry, clientId]);
	const { handOvers } = sync;

	useLayoutEffect(() => {
		// If the owner has received a new list since this rendering began, `value` is outdated. The new list
		// comes with the next rendering.
		if (sync.handOvers === handOvers) {
			sync.receive({ value, selection, onChange, onInput });
		}
	});
	useLayoutEffect(() => sync.follow(), [sync]);
}
