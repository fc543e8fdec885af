import { __ } from '@veltrane/i18n';
import { globe } from '@veltrane/icons';
import { Text, View } from 'react-native';

import { Cell } from '../cell';
import type { CellProps } from '../cell';
import { clipboard, empty, pages, posts } from '../../basics/icon/ortaglyphs';
import { createStyles, fontSize } from '../../style';

export interface LinkSuggestion {
	url: string;
	title?: string;
	/**
	 * The kind of content that the link leads to, such as "post" or "page", or the kind of the typed address:
	 * "URL", "mailto", "tel" and so on. A copied address has the type "clipboard".
	 */
	type?: string;
	/** Whether the suggestion is the typed text itself. */
	isDirectEntry?: boolean;
}

export interface LinkSuggestionItemCellProps<Suggestion extends LinkSuggestion> extends Omit<
	CellProps,
	'onPress'
> {
	suggestion: Suggestion;
	onLinkPicked: (suggestion: Suggestion) => void;
}

const icons = new Map(Object.entries({ URL: globe, clipboard, post: posts, page: pages }));

function describeDirectEntry(type: string | undefined): string {
	switch (type) {
		case 'clipboard':
			return __('From clipboard');
		case 'mailto':
			return __('Add this email link');
		case 'tel':
			return __('Add this telephone link');
		default:
			return __('Add this link');
	}
}

/** A row of the link picker, with one suggested link. */
export function LinkSuggestionItemCell<Suggestion extends LinkSuggestion>({
	suggestion,
	onLinkPicked,
	...props
}: LinkSuggestionItemCellProps<Suggestion>) {
	const styles = useStyles();
	const { url, title, type = '', isDirectEntry } = suggestion;
	return (
		<Cell
			{...props}
			icon={icons.get(type) ?? empty}
			separatorType="none"
			cellContainerStyle={styles.row}
			onPress={() => onLinkPicked(suggestion)}
		>
			<View style={styles.lines}>
				<Text numberOfLines={1} ellipsizeMode="middle" style={styles.title}>
					{isDirectEntry ? url : title}
				</Text>
				<Text
					// An address may be truncated, but not the description of typed text.
					numberOfLines={isDirectEntry ? undefined : 1}
					ellipsizeMode="middle"
					style={styles.detail}
				>
					{isDirectEntry ? describeDirectEntry(type) : url}
				</Text>
			</View>
		</Cell>
	);
}

const useStyles = createStyles((colors) => ({
	row: { alignItems: 'flex-start', justifyContent: 'flex-start', marginVertical: 10 },
	lines: { flexGrow: 1, flexShrink: 1 },
	title: { fontSize: fontSize.body, fontWeight: 'bold', color: colors.text },
	detail: { fontSize: fontSize.small, lineHeight: 20, color: colors.secondaryText },
}));
