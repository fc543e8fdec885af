import {
	type Block,
	type BlockSettings,
	type BlockType,
	type BlockVariation,
	getBlockType,
	getBlockTypeNames,
	getBlockTypes,
	getBlockVariations,
	getPossibleBlockTransformations,
	hasBlockSupport,
} from '@veltrane/blocks';
import { EMPTY_ARRAY, createRegistrySelector, createSelector } from '@veltrane/data';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { orderBy } from './order-by';
import type { State } from '../state';
import type { InserterMediaCategory, InsertUsage, RootClientId } from '../state/types';
import { type SyncedPatternRecord, getReusableBlocks } from './patterns';
import { canInsertBlockType, getInsertBlockTypeDependants } from './permissions';
import { getGlobalBlockCount } from './tree';
import { readAllChildren } from './parts';

type Icon = BlockSettings['icon'];

/** A block type as the transform picker shows it. */
export interface TransformItem {
	id: string;
	name: string;
	title?: string;
	icon?: Icon;
	isDisabled: boolean;
	/** A score that rises with each insertion of the item, and falls with the time since the last one. */
	frecency: number;
}

/** A block type, a variation or a pattern as the inserter shows it, with what it inserts. */
export interface InserterItem extends TransformItem {
	initialAttributes: Readonly<Record<string, unknown>>;
	innerBlocks?: BlockVariation['innerBlocks'];
	description?: string;
	category?: string;
	keywords?: readonly string[];
	example?: unknown;
	variations?: readonly BlockVariation[];
	utility: number;
	content?: string;
	syncStatus?: string;
}

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;

function rankUsage({ time, count }: Partial<InsertUsage> = {}): number {
	const uses = count ?? 0;
	if (!time) {
		return uses;
	}
	const age = Date.now() - time;
	if (age < HOUR) {
		return uses * 4;
	}
	if (age < DAY) {
		return uses * 2;
	}
	return age < WEEK ? uses / 2 : uses / 4;
}

const getFrecency = (state: State, id: string): number =>
	rankUsage(state.preferences.insertUsage[id]);

const isOffered = (state: State, name: string, rootClientId: RootClientId): boolean =>
	!state.settings.hiddenBlockTypes?.includes(name) && canInsertBlockType(state, name, rootClientId);

const fitsInserter = (state: State, blockType: BlockType, rootClientId: RootClientId): boolean =>
	hasBlockSupport(blockType, 'inserter', true) && isOffered(state, blockType.name, rootClientId);

const getOfferDependants = (state: State, rootClientId: RootClientId): unknown[] => [
	state.settings.hiddenBlockTypes,
	...getInsertBlockTypeDependants(state, rootClientId),
];

function toTransformItem(state: State, blockType: BlockType): TransformItem {
	const { name, title, icon } = blockType;
	return {
		id: name,
		name,
		title,
		icon,
		isDisabled: !hasBlockSupport(name, 'multiple', true) && getGlobalBlockCount(state, name) > 0,
		frecency: getFrecency(state, name),
	};
}

const toInserterItem = (state: State, blockType: BlockType): InserterItem => ({
	...toTransformItem(state, blockType),
	initialAttributes: {},
	description: blockType.description,
	category: blockType.category,
	keywords: blockType.keywords,
	example: blockType.example,
	variations: getBlockVariations(blockType.name, 'inserter'),
	utility: 1,
});

function toVariationItem(
	state: State,
	item: InserterItem,
	variation: BlockVariation,
): InserterItem {
	const id = `${item.id}/${variation.name}`;
	return {
		...item,
		id,
		icon: variation.icon || item.icon,
		title: variation.title || item.title,
		description: variation.description || item.description,
		category: variation.category || item.category,
		example: 'example' in variation ? variation.example : item.example,
		initialAttributes: { ...item.initialAttributes, ...variation.attributes },
		innerBlocks: variation.innerBlocks,
		keywords: variation.keywords || item.keywords,
		frecency: getFrecency(state, id),
	};
}

/**
 * Returns the items for a block type and its variations. If one of the variations is the default, there is no
 * item for the type itself.
 */
function withVariations(state: State, item: InserterItem): InserterItem[] {
	const variations = item.variations ?? [];
	const variationItems = variations.map((variation) => toVariationItem(state, item, variation));
	return variations.some(({ isDefault }) => isDefault) ? variationItems : [item, ...variationItems];
}

function toSyncedPatternItem(state: State, record: SyncedPatternRecord): InserterItem {
	const id = `core/block/${record.id}`;
	return {
		id,
		name: 'core/block',
		initialAttributes: { ref: record.id },
		title: decodeEntities(record.title?.raw ?? '') || __('(no title)'),
		icon: record.vt_pattern_sync_status
			? 'symbol'
			: { src: 'symbol', foreground: 'var(--vt-block-synced-color)' },
		category: 'reusable',
		keywords: ['reusable'],
		isDisabled: false,
		utility: 1,
		frecency: getFrecency(state, id),
		content: record.content?.raw,
		syncStatus: record.vt_pattern_sync_status,
	};
}

/**
 * Returns everything that can be inserted into a container: first core blocks, then other blocks, then the
 * site's patterns.
 */
export const getInserterItems = createRegistrySelector(() =>
	createSelector(
		(state: State, rootClientId: RootClientId = null): readonly InserterItem[] => {
			const items = getBlockTypes()
				.filter((blockType) => fitsInserter(state, blockType, rootClientId))
				.map((blockType) => toInserterItem(state, blockType))
				.flatMap((item) => withVariations(state, item));
			const isCore = ({ name }: InserterItem) => name.startsWith('core/');
			const patterns = isOffered(state, 'core/block', rootClientId)
				? getReusableBlocks(state).map((record) => toSyncedPatternItem(state, record))
				: [];
			return [...items.filter(isCore), ...items.filter((item) => !isCore(item)), ...patterns];
		},
		(state, rootClientId: RootClientId) => [
			getReusableBlocks(state),
			readAllChildren(state),
			state.preferences.insertUsage,
			...getOfferDependants(state, rootClientId),
		],
	),
);

/** Returns the block types into which the given blocks can be transformed, with the most used ones first. */
export const getBlockTransformItems = createSelector(
	(
		state: State,
		blocks: Block | readonly Block[],
		rootClientId: RootClientId = null,
	): readonly TransformItem[] => {
		const items = new Map(
			getBlockTypes()
				.filter((blockType) => fitsInserter(state, blockType, rootClientId))
				.map((blockType) => [blockType.name, toTransformItem(state, blockType)]),
		);
		const possible = getPossibleBlockTransformations(
			Array.isArray(blocks) ? (blocks as Block[]) : [blocks as Block],
		)
			.map(({ name }) => items.get(name))
			.filter((item) => item !== undefined);
		return orderBy(possible, 'frecency', 'desc');
	},
	(state, _blocks, rootClientId: RootClientId) => [
		state.preferences.insertUsage,
		...getOfferDependants(state, rootClientId),
	],
);

const hasSyncedPatternsFor = (state: State, rootClientId: RootClientId): boolean =>
	isOffered(state, 'core/block', rootClientId) && getReusableBlocks(state).length > 0;

const allowedBlocksDependants = (state: State, rootClientId: RootClientId) => [
	getReusableBlocks(state),
	...getOfferDependants(state, rootClientId),
];

/** Whether anything can be inserted into a container. */
export const hasInserterItems = createRegistrySelector(() =>
	createSelector(
		(state: State, rootClientId: RootClientId = null): boolean =>
			// A block type is only created when it's read. So the types are read one by one, as usually the
			// first one already fits.
			getBlockTypeNames().some((name) => {
				const blockType = getBlockType(name);
				return blockType && fitsInserter(state, blockType, rootClientId);
			}) || hasSyncedPatternsFor(state, rootClientId),
		allowedBlocksDependants,
	),
);

export const getAllowedBlocks = createRegistrySelector(() =>
	createSelector(
		(
			state: State,
			rootClientId: RootClientId = null,
		): readonly (BlockType | 'core/block')[] | undefined => {
			if (!rootClientId) {
				return undefined;
			}
			const blockTypes: (BlockType | 'core/block')[] = getBlockTypes().filter((blockType) =>
				fitsInserter(state, blockType, rootClientId),
			);
			return hasSyncedPatternsFor(state, rootClientId) ? [...blockTypes, 'core/block'] : blockTypes;
		},
		allowedBlocksDependants,
	),
);

export const getRegisteredInserterMediaCategories = (
	state: State,
): readonly InserterMediaCategory[] => state.registeredInserterMediaCategories;

/**
 * Returns the media categories that the inserter offers; undefined if there are none, or if no media can be
 * uploaded.
 */
export const getInserterMediaCategories = createSelector(
	(state: State): readonly InserterMediaCategory[] | undefined => {
		const { inserterMediaCategories, allowedMimeTypes, enableTavrinMediaCategory } = state.settings;
		const registered = state.registeredInserterMediaCategories;
		if (!allowedMimeTypes || (!inserterMediaCategories && registered.length === 0)) {
			return undefined;
		}
		const fromSettings = inserterMediaCategories ?? EMPTY_ARRAY;
		const names = new Set(fromSettings.map(({ name }) => name));
		const mimeTypes = Object.values(allowedMimeTypes);
		return [...fromSettings, ...registered.filter(({ name }) => !names.has(name))].filter(
			({ name, mediaType }) =>
				(name !== 'tavrin' || Boolean(enableTavrinMediaCategory)) &&
				mimeTypes.some((mimeType) => mimeType.startsWith(`${mediaType}/`)),
		);
	},
	(state) => [
		state.settings.inserterMediaCategories,
		state.settings.allowedMimeTypes,
		state.settings.enableTavrinMediaCategory,
		state.registeredInserterMediaCategories,
	],
);
