/*
 * Shows the link settings in a bottom sheet, with the resulting attributes as JSON behind it.
 * `LinkSettingsPage` owns the link, and changes from the sheet are merged into it. The registry
 * provides a `core/block-editor` store whose settings carry `search`, a made-up source of
 * suggestions.
 */
import { LinkSettingsNavigation, SlotFillProvider } from '@veltrane/components';
import type { LinkAttributes } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { createRegistry, createStore } from '@veltrane/data';
import { RegistryProvider } from '@veltrane/data/react';
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';

const titles = [
	'About us',
	'A walk in the hills',
	'Bread without yeast',
	'Contact',
	'Spring at last',
];

/** Searches a site of 50 posts, with a delay as on a real site. */
async function search(query: string, { page, perPage }: { page: number; perPage: number }) {
	await new Promise((resolve) => setTimeout(resolve, 600));
	// Builds the whole list and cuts out one page, counted from 1: page 2 of 20 is `slice(20,
	// 40)`, numbers 21 to 40. Page 3 has the last 10, and page 4 is empty. The query goes into the
	// addresses but filters nothing. Numbers 1, 6, 11 and so on are pages, the rest posts.
	return Array.from({ length: 50 }, (_, index) => ({
		title: `${titles[index % titles.length]} ${index + 1}`,
		url: `https://tessaro.test/${query}/${index + 1}`,
		type: index % 5 ? 'post' : 'page',
	})).slice((page - 1) * perPage, page * perPage);
}

/**
 * `getSettings` reads `settings` when it is called, so that constant may be declared below. It
 * returns the same object each time, which keeps subscribers from seeing a change.
 */
const blockEditor = createStore('core/block-editor', {
	reducer: (state = {}) => state,
	selectors: { getSettings: () => settings },
});
const settings = { __experimentalFetchLinkSuggestions: search };

/** The link settings of a button, and the link picker that they open. */
export default function LinkSettingsPage() {
	const styles = useStyles();
	const [registry] = useState(() => createRegistry([blockEditor]));
	const [isVisible, setIsVisible] = useState(true);
	// `setAttributes` merges over the current link, so changing `linkRel` leaves `url` alone.
	const [link, setLink] = useState<LinkAttributes>({ url: 'https://tessaro.test/about' });
	return (
		<RegistryProvider value={registry}>
			<SlotFillProvider>
				<View style={styles.page}>
					<Pressable role="button" onPress={() => setIsVisible(true)}>
						<Text style={styles.opener}>Link settings</Text>
					</Pressable>
					<Text style={styles.link}>{JSON.stringify(link, null, 2)}</Text>
				</View>
				<LinkSettingsNavigation
					{...link}
					isVisible={isVisible}
					onClose={() => setIsVisible(false)}
					setAttributes={(changes) => setLink((current) => ({ ...current, ...changes }))}
					withBottomSheet
					hasPicker
					showIcon
					options={{
						url: { label: 'Button Link URL', placeholder: 'Add URL', autoFocus: true },
						openInNewTab: { label: 'Open in new tab' },
						linkRel: { label: 'Link Rel', placeholder: 'None' },
					}}
					actions={[
						{
							label: 'Remove link',
							onPress() {
								// Replaces the link instead of merging, because merging an empty
								// object would remove nothing.
								setLink({});
								setIsVisible(false);
							},
						},
					]}
				/>
			</SlotFillProvider>
		</RegistryProvider>
	);
}

const useStyles = createStyles((colors) => ({
	page: { padding: 16, gap: 16 },
	opener: { color: colors.accent, fontSize: 17, padding: 12 },
	link: { color: colors.secondaryText },
}));
