import { useRegistry } from '@veltrane/data/react';
import { useLayoutEffect, useMemo } from 'react';
import { type BlocksOwner, BlocksSync } from './blocks-sync';

export interface ControlledBlocksProps extends BlocksOwner {
	/** The container whose inner blocks the owner keeps; the whole post without one. */
	clientId?: string;
}

/** Keeps the blocks in the store and the list of their owner the same; both may change it at any time. */
export function useControlledBlocksSync(props: ControlledBlocksProps): void {
	const registry = useRegistry();
	const { clientId, value, selection, onChange, onInput } = props;
	const sync = useMemo(() => new BlocksSync(registry, clientId), [registry, clientId]);
	const { handOvers } = sync;

	useLayoutEffect(() => {
		// What was handed over since this drawing began comes back with the next one.
		if (sync.handOvers === handOvers) {
			sync.receive({ value, selection, onChange, onInput });
		}
	});
	useLayoutEffect(() => sync.follow(), [sync]);
}
