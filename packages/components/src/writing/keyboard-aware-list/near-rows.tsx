import { useEvent, useScreenReaderState } from '@veltrane/compose';
import { noteMove } from '@veltrane/host/marquet';
import { memo, useContext, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { ComponentType, ReactNode, Ref } from 'react';
import { Dimensions, View } from 'react-native';
import type { ViewStyle } from 'react-native';

import type { Part } from './caret';
import type { NativeView } from './caret-follower';
import { arrange, contains, getRange, getTops, widen, withNeighbours } from './lines';
import { SETTLING, ViewportContext } from './viewport';

/** The properties of the view around a row. It passes all of them except `item` to a `View`. */
export interface RowCellProps {
	item: string;
	ref: Ref<View>;
	style?: ViewStyle;
	children: ReactNode;
}

interface NearRowsProps {
	/** The keys of the rows. They must be unique within the whole list. */
	items: readonly string[];
	/** All rows render again when this function changes. */
	renderItem: (item: string) => ReactNode;
	/** Returns an estimated height for a row that was never rendered. */
	estimateHeight: (item: string) => number;
	/** Rows that stay mounted at any distance from the screen, such as the row with the caret. */
	kept?: readonly string[];
	/** How many rows the surrounding view places side by side. */
	perLine?: number;
	Cell?: ComponentType<RowCellProps>;
}

/**
 * How far beyond either edge of the screen rows are mounted, in screen heights. More rows are mounted than
 * needed, so that not every step of a scroll has to render.
 */
const REACH = { needed: 0.4, drawn: 0.8, tolerated: 1.6 };

/**
 * How many more rows are mounted at both ends for a screen reader. It moves to the next row at any distance,
 * and skips rows that aren't mounted.
 */
const SPOKEN_NEIGHBOURS = 3;

const EVERYTHING: Part = { top: 0, height: Infinity };

const getScreenHeight = () => Dimensions.get('window').height;

/** The mounted rows of a stack, with the time at which each was mounted. */
type Mounted = Map<string, { view: NativeView; since: number }>;

/**
 * A stack of rows at any depth of a `KeyboardAwareList`. Only the rows near the screen are mounted, and empty
 * space of the same height replaces the others. Outside such a list, all rows are mounted.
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
	// Until the stack knows its position, its beginning is assumed to be on the screen.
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
		// In a short list, no space replaces any rows, so their heights can be measured later.
		if (isAllDrawn && !isSettled && !viewport?.isLong()) return;
		const seen = head.current && viewport?.getSeenPart(head.current as unknown as NativeView);
		if (!viewport || !seen) return;
		const drawn = measureRows(mounted, viewport.heights) ? getTops(count, getHeight) : tops;
		// In a short list, all rows that it has now stay mounted. The range still has an end, because the
		// next paste may bring a thousand more rows.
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
		if (former.current === items) return;
		viewport?.onRearrange();
		// If there are as many rows as before, some have changed places.
		if (former.current.length === items.length) noteMove();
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

/**
 * Stores the heights of the mounted rows, and returns whether any of them differs from the height that was
 * assumed.
 */
function measureRows(mounted: Mounted, heights: Map<string, number>): boolean {
	const settled = Date.now() - SETTLING;
	let isChanged = false;
	for (const [item, { view, since }] of mounted) {
		const known = heights.get(item) ?? 0;
		const { height } = view.getBoundingClientRect();
		// New rows are low at first. If their first heights counted, many more rows would be mounted than fit
		// on the screen.
		if (height > known || (height < known && since <= settled)) {
			heights.set(item, height);
			isChanged = true;
		}
	}
	return isChanged;
}

interface RowProps extends Required<Pick<NearRowsProps, 'renderItem' | 'Cell'>> {
	item: string;
	/**
	 * The space before the row, which is a margin and not a view. If views came and went between the rows, a
	 * row could be moved and so lose the focus.
	 */
	gap: number;
	/** For a row that is mounted above the screen: its minimal height until it has reached its final height. */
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
