import { __, sprintf } from '@veltrane/i18n';
import { cancelCircleFilled, link } from '@veltrane/icons';
import { useEffect, useState } from 'react';
import { Platform, Pressable, StyleSheet, View } from 'react-native';

import { Cell } from '../../controls/cell';
import { LinkSuggestionItemCell } from '../../controls/choice-cells';
import type { LinkSuggestion } from '../../controls/choice-cells';
import { Icon } from '../../basics/icon';
import { NavBar } from '../../sheet/nav-bar';
import { spacing, TOUCH_TARGET, useColors } from '../../style';
import { LinkPickerResults } from './link-picker-results';
import { createDirectEntry, getTypedAddress } from './link-suggestion';
import type { PickedLink } from './link-suggestion';
import { readCopiedURL } from './read-copied-url';
import { useLinkSearch } from './use-link-search';

export interface LinkPickerProps {
	/** The initial text. */
	value: string;
	/** Called whenever the text changes, with the address that it is, or with an empty text if it is none. */
	onType?: (address: string) => void;
	onLinkPicked: (link: PickedLink) => void;
	onCancel: () => void;
}

/** A screen on which an address is typed, pasted or found among the site's content. */
export function LinkPicker({ value, onType, onLinkPicked, onCancel }: LinkPickerProps) {
	const colors = useColors();
	const [query, setQuery] = useState(value);
	const [copiedURL, setCopiedURL] = useState('');
	const directEntry = createDirectEntry(query);
	const search = useLinkSearch(query.trim());

	useEffect(() => {
		void readCopiedURL().then(setCopiedURL);
		// At a desk, one types another address over the old one, as in a browser's own field. It is selected at once, as the
		// first letters may follow in no time.
		if (typeof document === 'undefined') return;
		(document.activeElement as Partial<HTMLInputElement>).select?.();
	}, []);

	const type = (text: string) => {
		setQuery(text);
		onType?.(getTypedAddress(text));
	};
	const pick = ({ isDirectEntry, title, url }: LinkSuggestion) =>
		onLinkPicked({ title: isDirectEntry ? url : title, url });
	/** Takes the typed address. If the text is the name of a page in the list instead, takes that page. */
	const pickTyped = () => {
		const name = query.trim().toLowerCase();
		const named = search.results.find(({ title }) => title?.toLowerCase() === name);
		pick((!getTypedAddress(query) && named) || directEntry);
	};

	return (
		<View style={styles.page}>
			<NavBar>
				<NavBar.DismissButton onPress={onCancel} />
				<NavBar.Heading>{__('Link to')}</NavBar.Heading>
				<NavBar.ApplyButton onPress={pickTyped} />
			</NavBar>
			<View style={styles.rows}>
				<Cell
					icon={link}
					value={query}
					valuePlaceholder={__('Search or type URL')}
					valueStyle={styles.query}
					onChangeValue={type}
					onSubmit={pickTyped}
					autoCapitalize="none"
					autoCorrect={false}
					autoFocus
					// On iOS, the keyboard for addresses has no space bar, which a search needs.
					keyboardType={Platform.OS === 'ios' ? 'web-search' : 'url'}
					separatorType="none"
				>
					{query !== '' && (
						<Pressable
							role="button"
							aria-label={__('Clear search')}
							style={styles.clear}
							onPress={() => {
								type('');
								setCopiedURL('');
							}}
						>
							<Icon icon={cancelCircleFilled} size={24} style={{ color: colors.icon }} />
						</Pressable>
					)}
				</Cell>
				{copiedURL !== '' && copiedURL !== query && (
					<LinkSuggestionItemCell
						accessible
						accessibilityLabel={sprintf(
							/* translators: %s: the address that was copied. */
							__('Copy URL from the clipboard, %s'),
							copiedURL,
						)}
						suggestion={{ type: 'clipboard', url: copiedURL, isDirectEntry: true }}
						onLinkPicked={pick}
					/>
				)}
			</View>
			{query !== '' && (
				<LinkPickerResults search={search} directEntry={directEntry} onLinkPicked={pick} />
			)}
		</View>
	);
}

const styles = StyleSheet.create({
	page: { flex: 1 },
	rows: { paddingHorizontal: spacing.large },
	// The field has no label, so its text begins where the texts of the suggestions do.
	query: { alignSelf: 'stretch', marginStart: spacing.small, textAlign: 'auto' },
	clear: {
		width: TOUCH_TARGET,
		height: TOUCH_TARGET,
		alignItems: 'flex-end',
		justifyContent: 'center',
	},
});
