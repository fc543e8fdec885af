import type { SyncProvider } from '@veltrane/sync';

/** What shares records, loaded when somebody wants to. */
export async function loadSyncProvider(): Promise<SyncProvider> {
	const { getSyncProvider } = await import('@veltrane/sync');
	return getSyncProvider();
}
