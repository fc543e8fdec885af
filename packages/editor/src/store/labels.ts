import type { EntityRecord } from '@veltrane/core-data';
import { decodeEntities } from '@veltrane/html';

/** Returns what a post type or a taxonomy calls its items and controls. The site sends these names as HTML. */
export const getLabels = (
	type: EntityRecord | null | undefined,
): Readonly<Record<string, string | undefined>> =>
	Object.fromEntries(
		Object.entries<string>(type?.labels ?? {}).map(([use, label]) => [use, decodeEntities(label)]),
	);
