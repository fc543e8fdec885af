import { Source } from '../selection/notify';
import { noteRead } from '../selection/selection';
import type { ResolutionActions, ResolutionSelectors, ResolutionStatus } from '../types';

type Arguments = readonly unknown[];

interface Resolution {
	readonly args: Arguments;
	/** A "requested" resolution hasn't started yet, but keeps the next call from making another request. */
	readonly status: ResolutionStatus | 'requested';
	readonly error?: unknown;
}

/** The resolutions of one selector, by argument list. */
class ResolutionTable {
	readonly resolutions = new Map<string, Resolution>();
	/** Watched by selections that read the state of the resolutions. */
	readonly source = new Source();
	/**
	 * Watched by selections that call the selector. When a resolution is forgotten, they call the selector
	 * again, which fetches again.
	 */
	readonly forgotten = new Source();
}

/** Returns the same text for equal values. Undefined members and the order of keys make no difference. */
function keyOf(value: unknown): string {
	if (Array.isArray(value)) {
		return `[${value.map(keyOf).join()}]`;
	}
	if (typeof value === 'object' && value !== null) {
		const record = value as Record<string, unknown>;
		const members = Object.keys(record).filter((key) => record[key] !== undefined);
		const entries = members.sort().map((key) => `${JSON.stringify(key)}:${keyOf(record[key])}`);
		return `{${entries.join()}}`;
	}
	return typeof value === 'string' ? JSON.stringify(value) : String(value);
}

function keyOfList(args: Arguments): string {
	let length = args.length;
	while (length > 0 && args[length - 1] === undefined) {
		length--;
	}
	return args.slice(0, length).map(keyOf).join();
}

/** The resolutions of all selectors of a store. */
export class Resolutions {
	private readonly tables = new Map<string, ResolutionTable>();
	/** The names of the selectors that have a table. */
	readonly names: string[] = [];

	constructor(
		private readonly normalize: (selector: string, args: Arguments) => Arguments,
		/** Notifies the watchers of these sources, and those of the whole store. */
		private readonly tell: (...sources: Source[]) => void,
		private readonly store: Source,
	) {}

	private table(selector: string): ResolutionTable {
		let table = this.tables.get(selector);
		if (!table) {
			table = new ResolutionTable();
			this.tables.set(selector, table);
			this.names.push(selector);
		}
		return table;
	}

	get(selector: string, args: Arguments): Resolution | undefined {
		const key = keyOfList(this.normalize(selector, args));
		return this.table(selector).resolutions.get(key);
	}

	/** Records a call of the selector. Returns true if it is the first call with these arguments. */
	request(selector: string, args: Arguments): boolean {
		const { resolutions, forgotten } = this.table(selector);
		noteRead(forgotten);
		const key = keyOfList(this.normalize(selector, args));
		if (resolutions.has(key)) {
			return false;
		}
		resolutions.set(key, { args, status: 'requested' });
		return true;
	}

	/**
	 * Sets the status of the resolutions for these argument lists. Without a status, the resolutions are
	 * forgotten.
	 */
	mark(
		selector: string,
		argumentLists: readonly Arguments[],
		status: ResolutionStatus | undefined,
		error?: unknown,
	): void {
		const { resolutions, source, forgotten } = this.table(selector);
		for (const list of argumentLists) {
			const args = this.normalize(selector, list);
			const key = keyOfList(args);
			if (status) {
				resolutions.set(key, { args, status, error });
			} else {
				resolutions.delete(key);
			}
		}
		this.tell(source, ...(status ? [] : [forgotten]));
	}

	/** Forgets the resolutions that have ended and for which `isOutdated` returns true. */
	invalidate(selector: string, isOutdated: (args: Arguments) => boolean): void {
		const outdated = [...this.table(selector).resolutions.values()]
			.filter(({ status, args }) => hasEnded(status) && isOutdated(args))
			.map(({ args }) => args);
		if (outdated.length > 0) {
			this.mark(selector, outdated, undefined);
		}
	}

	/** Resolves when one of the selector's resolutions changes. */
	nextChange(selector: string): Promise<void> {
		const { watchers } = this.table(selector).source;
		return new Promise((resolve) => {
			const watcher = {
				stale: false,
				notify() {
					watchers.delete(watcher);
					resolve();
				},
			};
			watchers.add(watcher);
		});
	}

	private status(selector: string, args: Arguments): ResolutionStatus | undefined {
		noteRead(this.table(selector).source);
		const status = this.get(selector, args)?.status;
		return status === 'requested' ? undefined : status;
	}

	readonly selectors: ResolutionSelectors = {
		getResolutionState: (selector, args = []) => this.status(selector, args),
		getResolutionError: (selector, args = []) =>
			this.status(selector, args) && this.get(selector, args)?.error,
		hasStartedResolution: (selector, args = []) => this.status(selector, args) !== undefined,
		hasFinishedResolution: (selector, args = []) => hasEnded(this.status(selector, args)),
		isResolving: (selector, args = []) => this.status(selector, args) === 'resolving',
		getIsResolving: (selector, args = []) => {
			const status = this.status(selector, args);
			return status && status === 'resolving';
		},
		getCachedResolvers: () => {
			noteRead(this.store);
			const entries = [...this.tables].map(([selector, { resolutions }]) => [
				selector,
				[...resolutions.values()].filter(isStarted).map(({ args }) => args),
			]);
			return Object.fromEntries(entries);
		},
	};

	readonly actions: ResolutionActions = {
		startResolutions: (selector, lists) => this.mark(selector, lists, 'resolving'),
		finishResolutions: (selector, lists) => this.mark(selector, lists, 'finished'),
		finishResolution: (selector, args = []) => this.mark(selector, [args], 'finished'),
		invalidateResolution: (selector, args = []) => this.mark(selector, [args], undefined),
	};
}

const isStarted = ({ status }: Resolution): boolean => status !== 'requested';

const hasEnded = (status: Resolution['status'] | undefined): boolean =>
	status === 'finished' || status === 'error';
