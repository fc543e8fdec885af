import { Source, note } from './selection';
import { batch } from './notify';
import type { ResolutionActions, ResolutionSelectors, ResolutionStatus } from './types';

type Arguments = readonly unknown[];

interface Resolution {
	readonly args: Arguments;
	/** A request counts as no resolution yet, but keeps the next call from making another. */
	readonly status: ResolutionStatus | 'requested';
	readonly error?: unknown;
}

type StartedResolution = Resolution & { status: ResolutionStatus };

const isStarted = (resolution: Resolution): resolution is StartedResolution =>
	resolution.status !== 'requested';

/** Equal for values that read the same: absent members and the order of keys make no difference. */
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
	return keyOf(args.slice(0, length));
}

/** What became of a store's resolvers, for each selector and argument list. */
export class Resolutions {
	readonly source = new Source();
	/** Watched by whoever called a selector with a resolver: its next call fetches again. */
	readonly forgotten = new Source();
	private readonly bySelector = new Map<string, Map<string, Resolution>>();

	constructor(
		private readonly normalize: (selector: string, args: Arguments) => Arguments,
		private readonly tell: (source: Source) => void,
	) {}

	get(selector: string, args: Arguments): Resolution | undefined {
		return this.bySelector.get(selector)?.get(keyOfList(this.normalize(selector, args)));
	}

	/** True when this is the first call of the selector with these arguments. */
	request(selector: string, args: Arguments): boolean {
		if (this.get(selector, args)) {
			return false;
		}
		this.write(selector, [args], 'requested');
		return true;
	}

	/** Marks the argument lists, or forgets their resolutions when there is no status. */
	mark(
		selector: string,
		argumentLists: readonly Arguments[],
		status: ResolutionStatus | undefined,
		error?: unknown,
	): void {
		this.write(selector, argumentLists, status, error);
		batch(() => {
			this.tell(this.source);
			if (!status) {
				this.tell(this.forgotten);
			}
		});
	}

	private write(
		selector: string,
		argumentLists: readonly Arguments[],
		status: Resolution['status'] | undefined,
		error?: unknown,
	): void {
		const resolutions = this.bySelector.get(selector) ?? new Map<string, Resolution>();
		this.bySelector.set(selector, resolutions);
		for (const list of argumentLists) {
			const args = this.normalize(selector, list);
			const key = keyOfList(args);
			if (status) {
				resolutions.set(key, { args, status, error });
			} else {
				resolutions.delete(key);
			}
		}
	}

	/** Forgets what is resolved and to be fetched again, as the test says. */
	invalidate(selector: string, shouldInvalidate: (args: Arguments) => boolean): void {
		const resolutions = [...(this.bySelector.get(selector)?.values() ?? [])];
		const outdated = resolutions
			.filter(
				({ status, args }) =>
					(status === 'finished' || status === 'error') && shouldInvalidate(args),
			)
			.map(({ args }) => args);
		if (outdated.length > 0) {
			this.mark(selector, outdated, undefined);
		}
	}

	readonly selectors: ResolutionSelectors = {
		getResolutionState: (selector, args = []) => this.read(selector, args)?.status,
		getResolutionError: (selector, args = []) => this.read(selector, args)?.error,
		hasStartedResolution: (selector, args = []) => this.read(selector, args) !== undefined,
		hasFinishedResolution: (selector, args = []) => {
			const status = this.read(selector, args)?.status;
			return status === 'finished' || status === 'error';
		},
		isResolving: (selector, args = []) => this.read(selector, args)?.status === 'resolving',
		getIsResolving: (selector, args = []) => {
			const status = this.read(selector, args)?.status;
			return status && status === 'resolving';
		},
		getCachedResolvers: () => {
			note(this.source);
			const entries = [...this.bySelector].map(([selector, resolutions]) => [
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

	private read(selector: string, args: Arguments): StartedResolution | undefined {
		note(this.source);
		const resolution = this.get(selector, args);
		return resolution && isStarted(resolution) ? resolution : undefined;
	}
}
