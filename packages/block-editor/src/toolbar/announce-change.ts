import type { Registry } from '@veltrane/data';
import { store as noticesStore } from '@veltrane/notices';
import { store } from '../store';

/** Runs a change of the post's blocks, and tells the user of it once something has changed. */
export function announceChange(registry: Registry, change: () => void, message: string): void {
	const { getBlocks } = registry.select(store);
	const before = getBlocks();
	change();
	if (getBlocks() !== before) {
		registry.dispatch(noticesStore).createSuccessNotice(message);
	}
}
