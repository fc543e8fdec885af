import type { SyncProvider } from '@veltrane/sync';

/** Loads the code that shares records only where a page wants to. */
export async function loadSyncProvider(): Promise<SyncProvider> {
	const { getSyncProvider } = await import('@veltrane/sync');
	return getSyncProvider();
}
