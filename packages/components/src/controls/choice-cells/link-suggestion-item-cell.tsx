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
	/** What it leads to, or what was typed: "URL", "clipboard", "post", "page", "mailto", "tel" … */
	type?: string;
	/** The text that was typed, offered as it is. */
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

/** A row of the link picker: one place to link to. */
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
					// Only addresses may be shortened.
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
