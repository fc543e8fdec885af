/*
 * Lets code keep calling three hooks by their former names. A call first reports the deprecation
 * with its replacement, then hands its arguments to the current hook and returns that hook's
 * result unchanged.
 */
import { deprecated } from '@veltrane/deprecated';
import { useEntityRecord } from './use-entity-record';
import { useEntityRecords } from './use-entity-records';
import { useResourcePermissions } from './use-resource-permissions';

/** Returns a hook for use under its former name. Each use logs a deprecation. */
const renamed =
	<Args extends unknown[], Result>(
		formerName: string,
		name: string,
		useHook: (...args: Args) => Result,
	) =>
	(...args: Args): Result => {
		deprecated(`vt.data.${formerName}`, { alternative: `vt.data.${name}`, since: '6.1' });
		// The hook runs on each call, whatever `deprecated` did before, so React sees the same
		// order of hooks in each render.
		return useHook(...args);
	};

export const __experimentalUseEntityRecord = renamed(
	'__experimentalUseEntityRecord',
	'useEntityRecord',
	useEntityRecord,
);
export const __experimentalUseEntityRecords = renamed(
	'__experimentalUseEntityRecords',
	'useEntityRecords',
	useEntityRecords,
);
export const __experimentalUseResourcePermissions = renamed(
	'__experimentalUseResourcePermissions',
	'useResourcePermissions',
	useResourcePermissions,
);
