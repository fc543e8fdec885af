import type { EntityRecord } from '../entities/types';
import { camelCaseKeys } from '../entities/words';
import { readRecords, request } from '@veltrane/fetch';

/** Fetches the site's block patterns: ready-made groups of blocks that users can insert into a post. */
export async function fetchBlockPatterns(): Promise<EntityRecord[]> {
	const path = '/vt/v2/block-patterns/patterns';
	return readRecords<EntityRecord>(await request({ path }), 'name').map(camelCaseKeys);
}
