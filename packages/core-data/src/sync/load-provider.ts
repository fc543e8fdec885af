import type { SyncProvider } from '@veltrane/sync';

/**
 * Loads the code that shares records. It is imported here and not at the top of the file, so that pages which
 * don't share records never load it.
 */
export async function loadSyncProvider(): Promise<SyncProvider> {
	const { getSyncProvider } = await import('@veltrane/sync');
	return getSyncProvider();
}
