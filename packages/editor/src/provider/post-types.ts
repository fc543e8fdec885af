import type { EntityConfig } from '@veltrane/core-data';

const describe = (name: string, baseURL: string): EntityConfig => ({
	kind: 'postType',
	name,
	baseURL,
	transientEdits: { blocks: true, selection: true },
	mergedEdits: { meta: true },
	rawAttributes: ['title', 'excerpt', 'content'],
});

const postTypes: readonly EntityConfig[] = [
	describe('post', '/vt/v2/posts'),
	describe('page', '/vt/v2/pages'),
	describe('attachment', '/vt/v2/media'),
	describe('vt_block', '/vt/v2/blocks'),
];

/** Returns the configurations of all types of posts that have records, including the type of the edited post. */
export const getPostTypeEntities = (edited: string): readonly EntityConfig[] =>
	postTypes.some(({ name }) => name === edited)
		? postTypes
		: [...postTypes, describe(edited, `/vt/v2/${edited}`)];
