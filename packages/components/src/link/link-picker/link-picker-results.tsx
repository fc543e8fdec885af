import { useContext } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, View } from 'react-native';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { LinkSuggestionItemCell } from '../../controls/choice-cells';
import type { LinkSuggestion } from '../../controls/choice-cells';
import { spacing } from '../../style';
import type { useLinkSearch } from './use-link-search';

interface LinkPickerResultsProps {
	search: ReturnType<typeof useLinkSearch>;
	/** The suggestion for the typed text itself, which can be picked while the site is still being searched. */
	directEntry: LinkSuggestion;
	onLinkPicked: (suggestion: LinkSuggestion) => void;
}

/** The suggested links, as a list that scrolls within its sheet. */
export function LinkPickerResults({ search, directEntry, onLinkPicked }: LinkPickerResultsProps) {
	const { listProps } = useContext(BottomSheetContext);
	const { results, isComplete, loadMore } = search;
	return (
		<FlatList
			data={[directEntry, ...results]}
			keyExtractor={({ url, type }) => `${url}-${type}`}
			renderItem={({ item }) => (
				<LinkSuggestionItemCell suggestion={item} onLinkPicked={onLinkPicked} />
			)}
			keyboardShouldPersistTaps="always"
			initialNumToRender={20}
			onEndReached={loadMore}
			onEndReachedThreshold={0.1}
			ListFooterComponent={
				isComplete ? null : (
					<View style={styles.loading} testID="link-picker-loading">
						<ActivityIndicator />
					</View>
				)
			}
			{...listProps}
			contentContainerStyle={[listProps?.contentContainerStyle, styles.content]}
		/>
	);
}

const styles = StyleSheet.create({
	content: {
		// Keeps the content as high as its rows, even if the sheet wants to shrink it.
		flexShrink: 0,
		// Some sheets leave the space at the sides to their content.
		paddingHorizontal: spacing.large,
		paddingBottom: spacing.large,
	},
	loading: { height: 150, alignItems: 'center', justifyContent: 'center' },
});
