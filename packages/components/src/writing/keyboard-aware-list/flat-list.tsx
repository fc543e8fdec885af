import { isValidElement, useCallback, useMemo } from 'react';
import type { ComponentType, ReactElement, ReactNode } from 'react';

import { KeyboardAwareList } from './keyboard-aware-list';
import type { KeyboardAwareListProps } from './keyboard-aware-list';
import { NearRows } from './near-rows';

type Extra = ComponentType | ReactElement | null;

export interface KeyboardAwareFlatListProps<Item> extends Omit<KeyboardAwareListProps, 'children'> {
	data?: readonly Item[] | null;
	renderItem: (row: { item: Item; index: number }) => ReactNode;
	keyExtractor?: (item: Item, index: number) => string;
	/** All rows render again when this value changes. */
	extraData?: unknown;
	ListHeaderComponent?: Extra;
	ListFooterComponent?: Extra;
	ListEmptyComponent?: Extra;
}

/** Returns an estimated height for a row that was never rendered. */
const guessHeight = () => 48;

const keyByIndex = (_item: unknown, index: number) => String(index);

const draw = (View: Extra | undefined): ReactNode =>
	!View || isValidElement(View) ? View : <View />;

/**
 * A `KeyboardAwareList` with a row for each item. It takes the same properties for its rows as React Native's
 * `FlatList`.
 */
export function KeyboardAwareFlatList<Item>({
	data,
	renderItem,
	keyExtractor = keyByIndex,
	extraData,
	ListHeaderComponent,
	ListFooterComponent,
	ListEmptyComponent,
	...props
}: KeyboardAwareFlatListProps<Item>): ReactNode {
	const rows = useMemo(
		() => new Map(data?.map((item, index) => [keyExtractor(item, index), { item, index }])),
		[data, keyExtractor],
	);
	const keys = useMemo(() => [...rows.keys()], [rows]);
	const renderRow = useCallback(
		(key: string) => renderItem(rows.get(key)!),
		// oxlint-disable-next-line react/exhaustive-deps
		[renderItem, rows, extraData],
	);
	return (
		<KeyboardAwareList {...props}>
			{draw(ListHeaderComponent)}
			{keys.length > 0 ? (
				<NearRows items={keys} renderItem={renderRow} estimateHeight={guessHeight} />
			) : (
				draw(ListEmptyComponent)
			)}
			{draw(ListFooterComponent)}
		</KeyboardAwareList>
	);
}
