import { type Block, parse } from '@veltrane/blocks';
import {
	EMPTY_ARRAY,
	type Select,
	createRegistrySelector,
	createSelector,
	withWeakMapCache,
} from '@veltrane/data';
import { decodeEntities } from '@veltrane/html';
import { _x, __ } from '@veltrane/i18n';
import { uniqByProperty } from '../object-path';
import { reusableBlocksSelectKey, selectBlockPatternsKey } from '../private-settings';
import type { BlockEditorSettings } from '../settings';
import type { State } from '../state';
import type { RootClientId } from '../state/types';
import { areInnerBlocksControlled } from './tree';
import {
	canInsertBlockType,
	checkAllowListRecursive,
	getInsertBlockTypeDependants,
} from './permissions';

/** A pattern that users have saved on the site, as the server sends it. It may be synced or not. */
export interface SyncedPatternRecord {
	id: number;
	title?: { raw?: string };
	content?: { raw?: string };
	vt_pattern_category?: readonly number[];
	/** Empty for a synced pattern, which is the same in all posts that contain it. */
	vt_pattern_sync_status?: '' | 'unsynced';
}

export interface BlockPattern {
	name: string;
	/** The post types for which the pattern is offered; all if undefined. */
	postTypes?: readonly string[];
	title?: string;
	content?: string;
	categories?: readonly (string | number)[];
	blockTypes?: readonly string[];
	inserter?: boolean;
	source?: string;
	type?: string;
	syncStatus?: string;
	id?: number;
}

export type ParsedPattern = BlockPattern & { blocks: readonly Block[] };

const getServerPatterns = (select: Select, state: State): readonly BlockPattern[] =>
	state.settings[selectBlockPatternsKey]?.(select) ?? EMPTY_ARRAY;

/** Returns the patterns that users have saved on the site, as far as the editor has loaded them. */
export const getReusableBlocks = createRegistrySelector(
	(select) =>
		(state: State): readonly SyncedPatternRecord[] => {
			const { settings } = state;
			const fromEditor = settings[reusableBlocksSelectKey];
			return (
				(fromEditor ? fromEditor(select) : settings.__experimentalReusableBlocks) ?? EMPTY_ARRAY
			);
		},
);

/**
 * Returns everything that the pattern selectors read. Their results are cached until one of these values
 * changes.
 */
export const getAllPatternsDependants =
	(select: Select) =>
	(state: State): readonly unknown[] => {
		const { settings } = state;
		return [
			settings.__experimentalBlockPatterns,
			settings.__experimentalUserPatternCategories,
			settings.__experimentalReusableBlocks,
			getServerPatterns(select, state),
			getReusableBlocks(state),
		];
	};

function toPattern(
	record: SyncedPatternRecord,
	categories: BlockEditorSettings['__experimentalUserPatternCategories'] = [],
): BlockPattern {
	return {
		name: `core/block/${record.id}`,
		id: record.id,
		type: 'user',
		title: record.title?.raw,
		categories: record.vt_pattern_category?.map(
			(id) => categories.find((category) => category.id === id)?.slug ?? id,
		),
		content: record.content?.raw,
		syncStatus: record.vt_pattern_sync_status,
	};
}

export const getAllPatterns = createRegistrySelector((select) =>
	createSelector((state: State): readonly BlockPattern[] => {
		const { settings } = state;
		return uniqByProperty(
			[
				...getReusableBlocks(state).map((record) =>
					toPattern(record, settings.__experimentalUserPatternCategories),
				),
				...(settings.__experimentalBlockPatterns ?? []),
				...getServerPatterns(select, state),
			],
			'name',
		);
	}, getAllPatternsDependants(select)),
);

const SYNCED_PREFIX = 'core/block/';

export const getPatternBySlug = createRegistrySelector((select) =>
	createSelector((state: State, patternName: string): BlockPattern | null | undefined => {
		const { settings } = state;
		if (patternName?.startsWith(SYNCED_PREFIX)) {
			const id = parseInt(patternName.slice(SYNCED_PREFIX.length), 10);
			const record = getReusableBlocks(state).find((candidate) => candidate.id === id);
			return record ? toPattern(record, settings.__experimentalUserPatternCategories) : null;
		}
		return [
			...(settings.__experimentalBlockPatterns ?? []),
			...getServerPatterns(select, state),
		].find(({ name }) => name === patternName);
	}, getAllPatternsDependants(select)),
);

const parsePattern = withWeakMapCache((pattern: BlockPattern): ParsedPattern => {
	const title = pattern.title && decodeEntities(pattern.title);
	const blocks = parse(pattern.content ?? '', { __unstableSkipMigrationLogs: true });
	const [only] = blocks;
	if (only && blocks.length === 1) {
		// If a pattern consists of a single block, the block's metadata tell from which pattern it comes.
		const metadata = only.attributes.metadata as { name?: string } | undefined;
		blocks[0] = {
			...only,
			attributes: {
				...only.attributes,
				metadata: {
					...metadata,
					categories: pattern.categories,
					patternName: pattern.name,
					name: metadata?.name || title,
				},
			},
		};
	}
	return { ...pattern, title, blocks };
});

export const __experimentalGetParsedPattern = createRegistrySelector(
	() =>
		(state: State, patternName: string): ParsedPattern | null => {
			const pattern = getPatternBySlug(state, patternName);
			return pattern ? parsePattern(pattern) : null;
		},
);

function* allowedPatternsOf(state: State, rootClientId: RootClientId): Generator<ParsedPattern> {
	for (const { name, inserter = true } of getAllPatterns(state)) {
		const parsed = inserter ? __experimentalGetParsedPattern(state, name) : null;
		if (
			parsed &&
			checkAllowListRecursive(parsed.blocks, state.settings.allowedBlockTypes) &&
			parsed.blocks.every((block) => canInsertBlockType(state, block.name, rootClientId))
		) {
			yield parsed;
		}
	}
}

const allowedPatternsDependants =
	(select: Select) => (state: State, rootClientId: RootClientId) => [
		...getAllPatternsDependants(select)(state),
		...getInsertBlockTypeDependants(state, rootClientId),
	];

export const hasAllowedPatterns = createRegistrySelector((select) =>
	createSelector(
		(state: State, rootClientId: RootClientId = null): boolean =>
			!allowedPatternsOf(state, rootClientId).next().done,
		allowedPatternsDependants(select),
	),
);

export const __experimentalGetAllowedPatterns = createRegistrySelector((select) =>
	createSelector(
		(state: State, rootClientId: RootClientId = null): readonly ParsedPattern[] => [
			...allowedPatternsOf(state, rootClientId),
		],
		allowedPatternsDependants(select),
	),
);

/** Returns the patterns that fit into a container and are meant for at least one of the given block types. */
export const getPatternsByBlockTypes = createRegistrySelector((select) =>
	createSelector(
		(
			state: State,
			blockNames: string | readonly string[] | undefined,
			rootClientId: RootClientId = null,
		): readonly ParsedPattern[] => {
			const names = typeof blockNames === 'string' ? [blockNames] : (blockNames ?? EMPTY_ARRAY);
			const patterns =
				names.length > 0
					? __experimentalGetAllowedPatterns(state, rootClientId).filter((pattern) =>
							pattern.blockTypes?.some((name) => names.includes(name)),
						)
					: EMPTY_ARRAY;
			return patterns.length > 0 ? patterns : EMPTY_ARRAY;
		},
		(state: State, _blockNames, rootClientId: RootClientId) =>
			allowedPatternsDependants(select)(state, rootClientId),
	),
);

export const __experimentalGetPatternTransformItems = createRegistrySelector(
	() =>
		(
			state: State,
			blocks: readonly Block[] | undefined,
			rootClientId: RootClientId = null,
		): readonly ParsedPattern[] => {
			const canBecomePattern = blocks?.every(
				({ clientId, innerBlocks }) =>
					innerBlocks.length === 0 && !areInnerBlocksControlled(state, clientId),
			);
			return blocks && blocks.length > 0 && canBecomePattern
				? getPatternsByBlockTypes(
						state,
						[...new Set(blocks.map(({ name }) => name))].sort(),
						rootClientId,
					)
				: EMPTY_ARRAY;
		},
);

/** Whether the server has yet to send patterns. */
export const isResolvingPatterns = createRegistrySelector((select) => (state: State): boolean => {
	const { settings } = state;
	return [settings[selectBlockPatternsKey], settings[reusableBlocksSelectKey]].some(
		(selectPatterns) => selectPatterns !== undefined && selectPatterns(select) === undefined,
	);
});

export const INSERTER_PATTERN_TYPES = {
	user: 'user',
	theme: 'theme',
	directory: 'directory',
} as const;

export const INSERTER_SYNC_TYPES = { full: 'fully', unsynced: 'unsynced' } as const;

/** @public */
export const allPatternsCategory = {
	name: 'allPatterns',
	get label() {
		return _x('All', 'patterns');
	},
};

/** @public */
export const myPatternsCategory = {
	name: 'myPatterns',
	get label() {
		return __('My patterns');
	},
};

/** Whether the pattern list hides a pattern because of its source filter or its sync filter. @public */
export function isPatternFiltered(
	pattern: BlockPattern,
	sourceFilter?: string,
	syncFilter?: string,
): boolean {
	const isUserPattern = pattern.name.startsWith('core/block');
	const isDirectoryPattern =
		pattern.source === 'core' || Boolean(pattern.source?.startsWith('pattern-directory'));

	switch (sourceFilter) {
		case INSERTER_PATTERN_TYPES.theme:
			if (isUserPattern || isDirectoryPattern) {
				return true;
			}
			break;
		case INSERTER_PATTERN_TYPES.directory:
			if (isUserPattern || !isDirectoryPattern) {
				return true;
			}
			break;
		case INSERTER_PATTERN_TYPES.user:
			if (pattern.type !== INSERTER_PATTERN_TYPES.user) {
				return true;
			}
			break;
	}
	if (syncFilter === INSERTER_SYNC_TYPES.full) {
		return pattern.syncStatus !== '';
	}
	return (
		syncFilter === INSERTER_SYNC_TYPES.unsynced &&
		isUserPattern &&
		pattern.syncStatus !== 'unsynced'
	);
}
