import { useContext } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, View } from 'react-native';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { LinkSuggestionItemCell } from '../../controls/choice-cells';
import type { LinkSuggestion } from '../../controls/choice-cells';
import { spacing } from '../../style';
import { useLinkSearch } from './use-link-search';

interface LinkPickerResultsProps {
	query: string;
	/** What was typed; it can be picked while the site is still searched. */
	directEntry: LinkSuggestion;
	onLinkPicked: (suggestion: LinkSuggestion) => void;
}

/** What can be linked to for the query, as a list that scrolls within its sheet. */
export function LinkPickerResults({ query, directEntry, onLinkPicked }: LinkPickerResultsProps) {
	const { listProps } = useContext(BottomSheetContext);
	const { results, isComplete, loadMore } = useLinkSearch(query);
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
	// As high as its rows, whatever the sheet asks of a content that doesn't scroll.
	content: { flexShrink: 0, paddingBottom: spacing.large },
	loading: { height: 150, alignItems: 'center', justifyContent: 'center' },
});
