import type { Registry } from '@veltrane/data';
import { followUploads } from '../../media/uploads/follow-uploads';
import { watchUploads } from '../../media/uploads/ledger';
import { filesIn } from '../../media/uploads/local-files';
import { hasStopped, readUploadState } from '../../media/uploads/upload-of-view';
import { store } from '../../store';

/**
 * Gives blocks the site's address for their file once it is uploaded, and lets publishing the post wait for
 * running uploads, until the returned function is called. This is for blocks that have the same view in a
 * browser as on a phone, and get their files from a host there too.
 */
export function followFilesOfHost(registry: Registry, hasRedo: () => boolean): () => void {
	const { getBlocks, getSettings } = registry.select(store);
	/** The running uploads that the post waits for, by the address of the file. */
	const waits = new Map<string, { resolve: () => void; reject: () => void }>();
	function hold(): void {
		const states = new Map(
			filesIn(getBlocks()).map(({ id, url }) => [url, readUploadState(id, url)]),
		);
		for (const [url, state] of states) {
			if (waits.has(url) || hasStopped(state)) continue;
			const arrival = new Promise<void>((resolve, reject) => waits.set(url, { resolve, reject }));
			getSettings().holdPost?.(arrival);
		}
		for (const [url, { resolve, reject }] of waits) {
			const state = states.get(url);
			if (state && !hasStopped(state)) continue;
			waits.delete(url);
			(state ? reject : resolve)();
		}
	}
	const uploads = followUploads(registry, hasRedo, true);
	const stops = [registry.subscribe(hold, store), watchUploads(hold), () => uploads.remove()];
	return () => stops.forEach((stop) => stop());
}
