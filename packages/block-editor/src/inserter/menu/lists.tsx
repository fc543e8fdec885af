import { createStyles, fontSize, spacing } from '@veltrane/components/style';
import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useMemo } from 'react';
import { Text, View } from 'react-native';
import { useBlockTypeImpressions } from './block-type-impressions';
import { BlockTypesList } from '../grid/block-types-list';
import { searchItems } from '../search/search-items';
import { type MenuItem, useClipboardBlock, useInserterBlockItems } from './menu-items';
import { filterInserterItems } from './offered-items';

export interface ListProps {
	/** The container that the chosen block is inserted into. */
	rootClientId: string | null | undefined;
	/** Has to be the same function at each render. */
	onSelect: (item: MenuItem) => void;
}

/** Lists the copied block, then all block types, and then the block types of each collection again. */
export function BlocksTab({ rootClientId, onSelect }: ListProps): ReactNode {
	const { items, collections } = useInserterBlockItems(rootClientId);
	const copied = useClipboardBlock(rootClientId);
	const offered = useMemo((): readonly MenuItem[] => {
		const blocks = filterInserterItems(items);
		return copied ? [copied, ...blocks] : blocks;
	}, [items, copied]);
	const { items: shown, trackBlockTypeSelected } = useBlockTypeImpressions(offered);
	const sections = useMemo(
		() => [
			{ key: 'default', items: shown },
			...Object.entries(collections)
				.map(([namespace, collection]) => ({
					...collection,
					key: `collection-${namespace}`,
					items: shown.filter(({ name }) => name.startsWith(`${namespace}/`)),
				}))
				.filter((section) => section.items.length > 0),
		],
		[shown, collections],
	);
	const select = useEvent((item: MenuItem) => {
		trackBlockTypeSelected(item);
		onSelect(item);
	});
	return (
		<BlockTypesList name="Blocks" label={__('Blocks menu')} sections={sections} onSelect={select} />
	);
}

export function SyncedPatternsTab({ rootClientId, onSelect }: ListProps): ReactNode {
	const { items } = useInserterBlockItems(rootClientId);
	const sections = useMemo(
		() => [{ key: 'reuseable', items: filterInserterItems(items, { onlyReusable: true }) }],
		[items],
	);
	return (
		<BlockTypesList
			name="SyncedPatterns"
			label={__('Synced patterns')}
			sections={sections}
			onSelect={onSelect}
		/>
	);
}

/** Lists the blocks and patterns that match the search text, best matches first. */
export function InserterSearchResults({
	rootClientId,
	onSelect,
	filterValue,
}: ListProps & { filterValue: string }): ReactNode {
	const { items } = useInserterBlockItems(rootClientId);
	const found = useMemo(
		() => searchItems(filterInserterItems(items, { allowReusable: true }), filterValue),
		[items, filterValue],
	);
	const { items: shown, trackBlockTypeSelected } = useBlockTypeImpressions(found);
	const sections = useMemo(() => [{ key: 'search', items: shown }], [shown]);
	const select = useEvent((item: (typeof shown)[number]) => {
		trackBlockTypeSelected(item);
		onSelect(item);
	});
	return shown.length > 0 ? (
		<BlockTypesList name="Blocks" label={__('Blocks')} sections={sections} onSelect={select} />
	) : (
		<InserterNoResults />
	);
}

function InserterNoResults(): ReactNode {
	const styles = useStyles();
	return (
		<View style={styles.noResults}>
			<Text style={styles.noResultsTitle}>{__('No blocks found')}</Text>
			<Text style={styles.noResultsHint}>{__('Try another search term')}</Text>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	noResults: { alignItems: 'center', gap: spacing.small, paddingTop: 60 },
	noResultsTitle: { fontSize: fontSize.heading, color: colors.text },
	noResultsHint: { fontSize: fontSize.small, color: colors.secondaryText },
}));
