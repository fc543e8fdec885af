import type { EntityRecord } from '../entities/types';
import { camelCaseKeys } from '../entities/words';
import { request } from './request';

/** The patterns that the site offers for new blocks. */
export async function fetchBlockPatterns(): Promise<EntityRecord[]> {
	const path = '/vt/v2/block-patterns/patterns';
	const patterns = await request<EntityRecord[] | null>({ path });
	return patterns?.map(camelCaseKeys) ?? [];
}
