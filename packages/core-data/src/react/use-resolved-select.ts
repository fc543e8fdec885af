import {
	type BoundSelectors,
	type Registry,
	type ResolutionSelectors,
	type ResolutionStatus,
	type StoreDescriptor,
	withWeakMapCache,
} from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import type { DependencyList } from 'react';

export const Status = {
	Idle: 'IDLE',
	Resolving: 'RESOLVING',
	Error: 'ERROR',
	Success: 'SUCCESS',
} as const;
export type Status = (typeof Status)[keyof typeof Status];

/** The state of loading the data that a selector reads. */
export interface QueryStatus {
	readonly status: Status;
	readonly isResolving: boolean;
	readonly hasStarted: boolean;
	readonly hasResolved: boolean;
}

export interface QueryResult<Data> extends QueryStatus {
	readonly data: Data;
}

const STATUSES: Record<ResolutionStatus, Status> = {
	resolving: Status.Resolving,
	finished: Status.Success,
	error: Status.Error,
};

/**
 * The selectors that are left out of `useResolvedSelect`, as they return information about loading
 * themselves.
 */
export const META_SELECTORS = [
	'getIsResolving',
	'hasStartedResolution',
	'hasFinishedResolution',
	'isResolving',
	'getCachedResolvers',
] as const;

type Queries<Selectors> = {
	readonly [
		Name in Exclude<keyof Selectors, (typeof META_SELECTORS)[number]>
	]: Selectors[Name] extends (...args: infer Args) => infer Data
		? (...args: Args) => QueryResult<Data>
		: never;
};

type AnySelectors = ResolutionSelectors & Record<string, (...args: unknown[]) => unknown>;

/**
 * Returns a store's selectors in a form in which each returns its data together with the state of loading it.
 */
const withStatus = withWeakMapCache((selectors: AnySelectors): object => {
	const queries = {};
	for (const name of Object.keys(selectors)) {
		if (!(META_SELECTORS as readonly string[]).includes(name)) {
			defineQuery(queries, name, selectors);
		}
	}
	return queries;
});

/**
 * Defines a selector with a getter that creates the function on first use, as most selectors of a store are
 * never called.
 */
function defineQuery(queries: object, name: string, selectors: AnySelectors): void {
	Object.defineProperty(queries, name, {
		configurable: true,
		enumerable: true,
		get() {
			const value = (...args: unknown[]): QueryResult<unknown> => {
				const data = selectors[name]!(...args);
				const resolution = selectors.getResolutionState(name, args);
				const status = resolution ? STATUSES[resolution] : Status.Idle;
				return {
					data,
					status,
					isResolving: status === Status.Resolving,
					hasStarted: status !== Status.Idle,
					hasResolved: status === Status.Success || status === Status.Error,
				};
			};
			Object.defineProperty(queries, name, { value });
			return value;
		},
	});
}

type Query = <Selectors>(
	store: StoreDescriptor<Selectors, unknown>,
) => Queries<BoundSelectors<Selectors>>;

/** Like `useSelect`, but each selector returns its data together with the state of loading it. */
export const useResolvedSelect = <Result>(
	mapQuery: (query: Query, registry: Registry) => Result,
	deps?: DependencyList,
): Result =>
	useSelect((select, registry) => {
		const query = (store: StoreDescriptor<unknown, unknown>) =>
			withStatus(select(store) as unknown as AnySelectors);
		return mapQuery(query as Query, registry);
	}, deps);
