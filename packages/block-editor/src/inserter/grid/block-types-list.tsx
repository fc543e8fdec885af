import { BottomSheet, BottomSheetContext, Gradient } from '@veltrane/components';
import { createStyles, fontSize, spacing } from '@veltrane/components/style';
import { usePreferredColorScheme } from '@veltrane/compose';
import { type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import { SectionList, StyleSheet, Text, View, useWindowDimensions } from 'react-native';
import { BlockIcon } from '../../toolbar/block-controls';
import { type Columns, getColumns } from './columns';
import { InserterButton, type TileItem } from './inserter-button';

export interface InserterSection<Item> {
	key: string;
	/** Shown above the items if both are there. */
	icon?: TileItem['icon'];
	title?: string;
	items: readonly Item[];
}

interface BlockTypesListProps<Item> {
	/** Tells the lists of the menu apart, for tests and tools. */
	name: string;
	label: string;
	sections: ReadonlyArray<InserterSection<Item>>;
	/** Stays the same from one drawing to the next. */
	onSelect: (item: Item) => void;
}

/** A row whose names have one line; with the sheet's header, which takes room too, the rows are enough. */
const ROW_HEIGHT = 96;

/** How long a sheet takes to rise. */
const RISING = 400;

/** The tiles in rows. Those out of sight wait until the sheet has risen or a finger scrolls. */
export function BlockTypesList<Item extends TileItem>({
	name,
	label,
	sections,
	onSelect,
}: BlockTypesListProps<Item>): ReactNode {
	// A sheet is as wide as the window lets it be.
	const window = useWindowDimensions();
	const sheetWidth = BottomSheet.getWidth();
	const columns = useMemo(
		() => getColumns(sheetWidth, window.fontScale),
		[sheetWidth, window.fontScale],
	);
	const rows = useMemo(
		() =>
			sections.map(({ items, ...section }) => ({ ...section, data: toRows(items, columns.count) })),
		[sections, columns],
	);
	const [isWhole, setIsWhole] = useState(false);
	useEffect(() => {
		const timer = setTimeout(setIsWhole, RISING, true);
		return () => clearTimeout(timer);
	}, []);
	const { listProps, maxHeight = Infinity } = useContext(BottomSheetContext);
	const { safeAreaBottomInset = 0, contentContainerStyle, ...scrolling } = listProps ?? {};
	const { paddingBottom } = StyleSheet.flatten(contentContainerStyle) ?? {};
	return (
		<SectionList
			{...scrolling}
			key={columns.count}
			testID={`InserterUI-${name}`}
			accessibilityLabel={label}
			keyboardShouldPersistTaps="always"
			initialNumToRender={Math.round(Math.min(window.height, maxHeight) / ROW_HEIGHT) + 1}
			windowSize={isWhole ? undefined : 1}
			onScrollBeginDrag={() => setIsWhole(true)}
			contentContainerStyle={[
				contentContainerStyle,
				styles.list,
				{ paddingBottom: Math.max(safeAreaBottomInset, Number(paddingBottom) || 0) },
			]}
			sections={rows}
			keyExtractor={(_row, index) => String(index)}
			renderSectionHeader={({ section }) => (
				<SectionHeader icon={section.icon} title={section.title} />
			)}
			renderItem={({ item: row }) => <Row items={row} columns={columns} onSelect={onSelect} />}
		/>
	);
}

const toRows = <Item,>(items: readonly Item[], count: number): Item[][] =>
	Array.from({ length: Math.ceil(items.length / count) }, (_, row) =>
		items.slice(row * count, (row + 1) * count),
	);

interface RowProps<Item> {
	items: readonly Item[];
	columns: Columns;
	onSelect: (item: Item) => void;
}

const Row = <Item extends TileItem>({ items, columns, onSelect }: RowProps<Item>): ReactNode => (
	<View style={styles.row}>
		{items.map((item) => (
			<InserterButton
				key={item.id}
				item={item}
				itemWidth={columns.itemWidth}
				maxWidth={columns.maxWidth}
				onSelect={onSelect}
			/>
		))}
	</View>
);

/** The sheet's colour, into which the tiles disappear under a header that stays in view. */
const FADING = {
	light: 'linear-gradient(#fff 70%, rgba(255, 255, 255, 0))',
	dark: 'linear-gradient(#2e2e2e 70%, rgba(46, 46, 46, 0))',
};

function SectionHeader({
	icon,
	title,
}: Pick<InserterSection<unknown>, 'icon' | 'title'>): ReactNode {
	const scheme = usePreferredColorScheme();
	const { sectionTitle } = useStyles();
	return icon && title ? (
		<Gradient gradientValue={FADING[scheme]} style={styles.header}>
			<BlockIcon icon={icon} />
			<Text style={sectionTitle}>{title}</Text>
		</Gradient>
	) : null;
}

const styles = StyleSheet.create({
	list: { paddingTop: spacing.small },
	row: { flexDirection: 'row', marginBottom: spacing.medium },
	header: {
		flexDirection: 'row',
		alignItems: 'center',
		justifyContent: 'center',
		gap: 10,
		paddingTop: 32,
		paddingBottom: 16,
	},
});

const useStyles = createStyles((colors) => ({
	sectionTitle: { fontSize: fontSize.heading, color: colors.text },
}));
