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
	/** The section's header shows the icon only if there is a title too. */
	icon?: TileItem['icon'];
	title?: string;
	items: readonly Item[];
}

interface BlockTypesListProps<Item> {
	/** The test id of the list, which tells the lists of the menu apart. */
	name: string;
	label: string;
	sections: ReadonlyArray<InserterSection<Item>>;
	/** Has to be the same function at each render. */
	onSelect: (item: Item) => void;
}

/**
 * The approximate height of a row whose names fit on one line. The number of rows in the first render is
 * computed from it. These rows fill the sheet, as the sheet's header takes a part of the height.
 */
const ROW_HEIGHT = 96;

/** The duration of the sheet's opening animation, in milliseconds. */
const RISING = 400;

/**
 * Shows tiles in rows. Rows outside of the screen are rendered only when the sheet has opened or the user
 * scrolls.
 */
export function BlockTypesList<Item extends TileItem>({
	name,
	label,
	sections,
	onSelect,
}: BlockTypesListProps<Item>): ReactNode {
	// The sheet's width depends on the window's, so the component renders again when that changes.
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

/**
 * The sheet's background colour, with a transparent edge: tiles fade out when they scroll under a sticky
 * header.
 */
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
