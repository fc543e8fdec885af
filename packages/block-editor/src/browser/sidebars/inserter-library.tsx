import {
	type Block,
	cloneBlock,
	createBlock,
	createBlocksFromInnerBlocksTemplate,
	isUnmodifiedDefaultBlock,
	store as blocksStore,
} from '@veltrane/blocks';
import {
	Button,
	Icon,
	SearchControl,
	SelectControl,
	Tabs,
	__experimentalHStack as HStack,
	__experimentalHeading as Heading,
	__experimentalText as Text,
	__experimentalVStack as VStack,
	useAnnounceResults,
} from '@veltrane/components/browser';
import type { Select } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { closeSmall } from '@veltrane/icons';
import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { type Insertion, getPositionAfter } from '../../inserter/insertion-position';
import { insert } from '../../inserter/menu/insert-from-menu';
import { searchBlockItems, searchItems } from '../../inserter/search/search-items';
import { store } from '../../store';
import type { InserterItem } from '../../store/selectors/inserter';
import { writeBehindSelected } from '../../toolbar/announce-change';
import { BlockIcon } from '../../toolbar/block-controls';
import { carry } from '../canvas/drop-zone';
import './sidebars.css';

export interface InserterLibraryProps {
	/** The container that new blocks are inserted into. Without it, they are inserted at the selection. */
	rootClientId?: string;
	__experimentalInsertionIndex?: number;
	__experimentalInitialTab?: string;
	__experimentalInitialCategory?: string;
	__experimentalFilterValue?: string;
	showMostUsedBlocks?: boolean;
	/** Shows the description of the block type that has the focus or is under the pointer. */
	showInserterHelpPanel?: boolean;
	/** Closes the library after the first insertion, for a library that covers the canvas. */
	shouldFocusBlock?: boolean;
	onPatternCategorySelection?: () => void;
	onClose: () => void;
}

interface ListProps extends InserterLibraryProps {
	search: string;
	onInsert: (blocks: Block[]) => void;
}

const MOST_USED = 6;

/** Whether the click isn't the second half of a double click, which inserts one block. */
const isChoice = (clicks: number) => clicks < 2;

function useSpokenCount(search: string, count: number): void {
	const announceResults = useAnnounceResults();
	useEffect(() => {
		if (search) announceResults(count);
	}, [announceResults, search, count]);
}

const createFrom = ({ name, initialAttributes, innerBlocks }: InserterItem): Block[] => [
	createBlock(name, initialAttributes, createBlocksFromInnerBlocksTemplate(innerBlocks)),
];

function BlockTypes({
	rootClientId,
	search,
	showMostUsedBlocks,
	showInserterHelpPanel,
	onInsert,
}: ListProps) {
	const { items, categories, collections } = useSelect(
		(select) => ({
			items: select(store).getInserterItems(rootClientId),
			categories: select(blocksStore).getCategories(),
			collections: select(blocksStore).getCollections(),
		}),
		[rootClientId],
	);
	const [described, describe] = useState<InserterItem>();
	const found = searchBlockItems(items, categories, collections, search);
	useSpokenCount(search, found.length);
	const groups = search
		? [{ title: __('Blocks'), members: found }]
		: [
				{
					title: __('Most used'),
					members: showMostUsedBlocks
						? items.toSorted((one, other) => other.frecency - one.frecency).slice(0, MOST_USED)
						: [],
				},
				...categories.map(({ slug, title }) => ({
					title,
					members: items.filter(({ category }) => category === slug),
				})),
				{ title: __('Uncategorized'), members: items.filter(({ category }) => !category) },
			];
	return (
		<VStack spacing={4}>
			{found.length === 0 && <Text variant="muted">{__('No results found.')}</Text>}
			{groups
				.filter(({ members }) => members.length > 0)
				.map(({ title, members }) => (
					<VStack key={title}>
						<Heading className="components-base-control__label">{title}</Heading>
						<div className="block-editor-inserter__items">
							{members.map((item) => (
								<Button
									key={item.id}
									disabled={item.isDisabled}
									onFocus={() => describe(item)}
									onMouseEnter={() => describe(item)}
									onClick={({ detail }) => isChoice(detail) && onInsert(createFrom(item))}
									{...carry(() => ({ blocks: createFrom(item) }))}
								>
									<Icon icon={<BlockIcon icon={item.icon} />} />
									{item.title}
								</Button>
							))}
						</div>
					</VStack>
				))}
			{showInserterHelpPanel && (
				<div className="block-editor-inserter__help">
					{described?.description && <p>{described.description}</p>}
				</div>
			)}
		</VStack>
	);
}

function Patterns({
	rootClientId,
	search,
	__experimentalInitialCategory,
	onPatternCategorySelection,
	onInsert,
}: ListProps) {
	const registry = useRegistry();
	const { patterns, settings } = useSelect(
		(select) => ({
			patterns: select(store).__experimentalGetAllowedPatterns(rootClientId),
			settings: select(store).getSettings(),
		}),
		[rootClientId],
	);
	const [category, setCategory] = useState(__experimentalInitialCategory ?? '');
	const categories = [
		...new Set(patterns.flatMap((pattern) => pattern.categories ?? []).map(String)),
	];
	const labels = new Map([
		...(settings.__experimentalBlockPatternCategories ?? []).map(
			({ name, label }) => [name, label && decodeEntities(label)] as const,
		),
		// The labels of users' categories were decoded when the site sent them.
		...(settings.__experimentalUserPatternCategories ?? []).map(
			({ name, label }) => [name, label] as const,
		),
	]);
	const shown = patterns.filter(
		(pattern) =>
			(!category || pattern.categories?.map(String).includes(category)) &&
			searchItems([{ title: pattern.title }], search).length > 0,
	);
	useSpokenCount(search, shown.length);
	function insert({ id, name, type, syncStatus }: (typeof patterns)[number]): void {
		const isSynced = type === 'user' && syncStatus !== 'unsynced';
		const blocks = registry.select(store).__experimentalGetParsedPattern(name)?.blocks ?? [];
		onInsert(
			isSynced
				? [createBlock('core/block', { ref: id })]
				: blocks.map((block) => cloneBlock(block)),
		);
	}
	function choose(chosen: string): void {
		setCategory(chosen);
		onPatternCategorySelection?.();
	}
	return (
		<VStack>
			{categories.length > 0 && (
				<SelectControl
					label={__('Category')}
					value={category}
					options={[
						{ value: '', label: __('All') },
						...categories.map((value) => ({ value, label: labels.get(value) || value })),
					]}
					onChange={choose}
				/>
			)}
			{shown.length === 0 && <Text variant="muted">{__('No results found.')}</Text>}
			{shown.map((pattern) => (
				<Button
					key={pattern.name}
					variant="secondary"
					onClick={({ detail }) => isChoice(detail) && insert(pattern)}
				>
					{pattern.title || __('(no title)')}
				</Button>
			))}
		</VStack>
	);
}

/**
 * Returns the position after the selected block, or the position of the block itself if it is an empty text
 * that can be replaced. Without a selection in the container, returns the container's end.
 */
function findPlace(select: Select, container: string | undefined): Insertion {
	const { getBlock, getBlockCount, getBlockRootClientId, getBlockSelectionEnd } = select(store);
	const selected = getBlock(getBlockSelectionEnd());
	const behind = selected && getPositionAfter(select, selected.clientId);
	if (!behind || (container && container !== behind.rootClientId)) {
		return { rootClientId: container, index: getBlockCount(container) };
	}
	const isBeside = behind.rootClientId === getBlockRootClientId(selected.clientId);
	return isBeside && isUnmodifiedDefaultBlock(selected)
		? { ...behind, index: behind.index - 1, replacedClientId: selected.clientId }
		: behind;
}

/** A list of the blocks and patterns that the user can insert, with a search field. */
export function InserterLibrary(props: InserterLibraryProps) {
	const {
		__experimentalInsertionIndex,
		__experimentalInitialTab,
		__experimentalFilterValue = '',
		shouldFocusBlock,
		onClose,
	} = props;
	const registry = useRegistry();
	const [search, setSearch] = useState(__experimentalFilterValue);
	const rootClientId = useSelect(
		(select) => findPlace(select, props.rootClientId).rootClientId ?? undefined,
		[props.rootClientId],
	);
	// The number of blocks that were inserted already. It is added to a given index, so that the blocks are
	// in the order in which they were inserted.
	const added = useRef(0);
	function onInsert(blocks: Block[]): void {
		const place =
			__experimentalInsertionIndex === undefined
				? findPlace(registry.select, props.rootClientId)
				: { rootClientId, index: __experimentalInsertionIndex + added.current };
		added.current += blocks.length;
		insert(registry, place, blocks);
		writeBehindSelected(registry);
		if (shouldFocusBlock) onClose();
	}
	const list = { ...props, rootClientId, search, onInsert };
	/** Lets one go on typing the search after a click on the other tab. */
	function searchOn({ detail, currentTarget }: MouseEvent): void {
		if (detail > 0 && search)
			currentTarget.parentElement!.parentElement!.querySelector('input')!.focus();
	}
	return (
		<VStack className="block-editor-inserter__library">
			<HStack>
				<SearchControl
					className="components-flex-block"
					label={__('Search for blocks and patterns')}
					value={search}
					onChange={setSearch}
				/>
				<Button
					size="small"
					icon={closeSmall}
					aria-label={__('Close block inserter')}
					onClick={onClose}
				/>
			</HStack>
			<Tabs defaultTabId={__experimentalInitialTab === 'patterns' ? 'patterns' : 'blocks'}>
				<div onClickCapture={searchOn}>
					<Tabs.TabList>
						<Tabs.Tab tabId="blocks">{__('Blocks')}</Tabs.Tab>
						<Tabs.Tab tabId="patterns">{__('Patterns')}</Tabs.Tab>
					</Tabs.TabList>
				</div>
				<Tabs.TabPanel tabId="blocks">
					<BlockTypes {...list} />
				</Tabs.TabPanel>
				<Tabs.TabPanel tabId="patterns">
					<Patterns {...list} />
				</Tabs.TabPanel>
			</Tabs>
		</VStack>
	);
}
