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

/** How far the loading of what a selector reads has come. */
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

/** They tell of the loading themselves. */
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

/** The selectors of a store, each answering with how far the loading of its answer has come. */
const withStatus = withWeakMapCache((selectors: AnySelectors): object => {
	const queries = {};
	for (const name of Object.keys(selectors)) {
		if (!(META_SELECTORS as readonly string[]).includes(name)) {
			defineQuery(queries, name, selectors);
		}
	}
	return queries;
});

/** Most selectors of a store are never asked: the function is made when it's first read. */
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

/** Like `useSelect`, with selectors that also say how far the loading of their answers has come. */
export const useResolvedSelect = <Result>(
	mapQuery: (query: Query, registry: Registry) => Result,
	deps?: DependencyList,
): Result =>
	useSelect((select, registry) => {
		const query = (store: StoreDescriptor<unknown, unknown>) =>
			withStatus(select(store) as unknown as AnySelectors);
		return mapQuery(query as Query, registry);
	}, deps);
