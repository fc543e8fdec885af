import type { Registry } from '@veltrane/data';

const pending = new WeakMap<Registry, Set<Promise<unknown>>>();

/** Has saves of the post wait for work that will change it, such as a term that is being created. */
export function holdSaves(registry: Registry, work: Promise<unknown>): void {
	const all = pending.get(registry) ?? new Set();
	pending.set(registry, all.add(work));
	const end = () => void all.delete(work);
	work.then(end, end);
}

export const hasPendingWork = (registry: Registry): boolean =>
	(pending.get(registry)?.size ?? 0) > 0;

/** Resolves when all such work has ended, also where it has failed. */
export async function whenWorkHasEnded(registry: Registry): Promise<void> {
	while (hasPendingWork(registry)) {
		await Promise.allSettled(pending.get(registry)!);
	}
}
