import { useEvent, useScreenReaderState } from '@veltrane/compose';
import { memo, useContext, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { ComponentType, ReactNode, Ref } from 'react';
import { Dimensions, View } from 'react-native';
import type { ViewStyle } from 'react-native';

import type { Part } from './caret';
import type { NativeView } from './caret-follower';
import { arrange, contains, getRange, getTops, widen, withNeighbours } from './lines';
import { SETTLING, ViewportContext } from './viewport';

/** The view around one row, which passes all but `item` on to a `View`. */
export interface RowCellProps {
	item: string;
	ref: Ref<View>;
	style?: ViewStyle;
	children: ReactNode;
}

interface NearRowsProps {
	/** The rows' keys, which no other row in the whole list has. */
	items: readonly string[];
	/** Rows are drawn again when this is another function. */
	renderItem: (item: string) => ReactNode;
	/** A guess for a row that was never drawn. */
	estimateHeight: (item: string) => number;
	/** Rows that stay however far away they are, such as the one with the caret. */
	kept?: readonly string[];
	/** How many rows the view around them puts side by side. */
	perLine?: number;
	Cell?: ComponentType<RowCellProps>;
}

/** In screens beyond either edge. More are drawn than needed, so that not every step of a scroll draws. */
const REACH = { needed: 0.4, drawn: 0.8, tolerated: 1.6 };

/** A screen reader steps to the next row however far off that is, and passes over those that aren't there. */
const SPOKEN_NEIGHBOURS = 3;

const EVERYTHING: Part = { top: 0, height: Infinity };

const getScreenHeight = () => Dimensions.get('window').height;

/** The rows of a stack that are there, with the time at which each came. */
type Mounted = Map<string, { view: NativeView; since: number }>;

/**
 * A stack of rows at any depth of a `KeyboardAwareList`, of which only those near the screen are mounted;
 * empty room of their height stands in for the others. Outside such a list all are mounted.
 */
export function NearRows({
	items,
	renderItem,
	estimateHeight,
	kept = [],
	perLine = 1,
	Cell = PlainCell,
}: NearRowsProps): ReactNode {
	const viewport = useContext(ViewportContext);
	const head = useRef<View>(null);
	const [mounted] = useState<Mounted>(() => new Map());
	// Until the stack knows where it lies, its beginning is taken to be on the screen.
	const [reach, setReach] = useState<Part & { seenFrom?: number }>(() => ({
		top: 0,
		height: getScreenHeight(),
	}));
	const count = Math.ceil(items.length / perLine);
	const isWhole = !viewport || count <= 1;

	function getHeight(line: number): number {
		if (isWhole) return 0;
		const item = items[line * perLine]!;
		let height = viewport.heights.get(item);
		if (height === undefined) {
			height = estimateHeight(item);
			viewport.heights.set(item, height);
		}
		return height;
	}

	const neighbours = useScreenReaderState() ? SPOKEN_NEIGHBOURS : 0;
	const getLines = (tops: readonly number[], part: Part) =>
		withNeighbours(getRange(tops, part), neighbours, count);

	const tops = getTops(count, getHeight);
	const range = getLines(tops, isWhole ? EVERYTHING : reach);
	const keptLines = kept.map((item) => Math.floor(items.indexOf(item) / perLine));
	const { lines, rest } = arrange(
		tops,
		range,
		keptLines.filter((line) => line >= 0),
	);

	const isAllDrawn = range.first === 0 && range.end === count;
	const follow = useEvent((isSettled: boolean) => {
		// A short list has no room to stand in for rows: their heights can wait.
		if (isAllDrawn && !isSettled && !viewport?.isLong()) return;
		const seen = head.current && viewport?.getSeenPart(head.current as unknown as NativeView);
		if (!viewport || !seen) return;
		const drawn = measureRows(mounted, viewport.heights) ? getTops(count, getHeight) : tops;
		// Of a short list all that it has now: the next paste may bring a thousand rows more.
		const wanted = viewport.isLong() ? seen : { top: 0, height: drawn.at(-1)! };
		const within = (screens: number) => widen(wanted, screens * getScreenHeight());
		if (
			!contains(range, getLines(drawn, within(REACH.needed))) ||
			!contains(getLines(drawn, within(REACH.tolerated)), range)
		) {
			setReach({ ...within(REACH.drawn), seenFrom: seen.top });
		}
	});
	useEffect(() => viewport?.follow(follow), [viewport, follow]);
	useLayoutEffect(() => viewport?.addStack(items.length), [viewport, items.length]);
	const former = useRef(items);
	useLayoutEffect(() => {
		if (former.current !== items) viewport?.onRearrange();
		former.current = items;
	}, [viewport, items]);

	return (
		<>
			{!isWhole && <View ref={head} onLayout={() => follow(false)} />}
			{lines.flatMap(({ line, gap }) =>
				items
					.slice(line * perLine, (line + 1) * perLine)
					.map((item) => (
						<Row
							key={item}
							{...{ item, gap, renderItem, Cell, mounted }}
							heldHeight={
								!mounted.has(item) && tops[line + 1]! <= (reach.seenFrom ?? -1)
									? getHeight(line)
									: undefined
							}
						/>
					)),
			)}
			{rest > 0 && <View style={{ width: '100%', height: rest }} />}
		</>
	);
}

/** Notes how high the rows are. Tells whether any is not what it was taken to be. */
function measureRows(mounted: Mounted, heights: Map<string, number>): boolean {
	const settled = Date.now() - SETTLING;
	let isChanged = false;
	for (const [item, { view, since }] of mounted) {
		const known = heights.get(item) ?? 0;
		const { height } = view.getBoundingClientRect();
		// Taking new rows for as low as they are at first would draw many more than fit.
		if (height > known || (height < known && since <= settled)) {
			heights.set(item, height);
			isChanged = true;
		}
	}
	return isChanged;
}

interface RowProps extends Required<Pick<NearRowsProps, 'renderItem' | 'Cell'>> {
	item: string;
	/** A margin, not a view: among views that come and go a row may be moved, which costs it the focus. */
	gap: number;
	/** For a row that comes in above the screen: the room that it keeps until it has found its own height. */
	heldHeight?: number;
	mounted: Mounted;
}

const Row = memo(function Row({ item, gap, heldHeight, renderItem, Cell, mounted }: RowProps) {
	const viewport = useContext(ViewportContext);
	const ref = useRef<View>(null);
	const [minHeight, setMinHeight] = useState(heldHeight);
	useLayoutEffect(() => {
		const view = ref.current as unknown as NativeView;
		mounted.set(item, { view, since: Date.now() });
		const remove = viewport?.addRow(view);
		return () => {
			mounted.delete(item);
			remove?.();
		};
	}, [item, mounted, viewport]);
	useEffect(() => {
		const timer =
			minHeight === undefined ? undefined : setTimeout(setMinHeight, SETTLING, undefined);
		return () => clearTimeout(timer);
	}, [minHeight]);
	const content = useMemo(() => renderItem(item), [renderItem, item]);
	return (
		<Cell ref={ref} item={item} style={{ marginTop: gap, minHeight }}>
			{content}
		</Cell>
	);
});

const PlainCell = ({ item: _item, ...props }: RowCellProps): ReactNode => <View {...props} />;
