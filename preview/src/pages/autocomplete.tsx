import {
	__unstableAutocompletionItemsSlot as OptionsSlot,
	Autocomplete,
	SlotFillProvider,
} from '@veltrane/components';
import type { Completer } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { heading, image, list, paragraph, quote, video } from '@veltrane/icons';
import { create } from '@veltrane/rich-text';
import type { RichTextValue } from '@veltrane/rich-text';
import { useMemo, useState } from 'react';
import { Text, TextInput, View } from 'react-native';

const blocks = [
	{ title: 'Paragraph', icon: paragraph },
	{ title: 'Heading', icon: heading },
	{ title: 'Image', icon: { src: image } },
	{ title: 'Video', icon: video },
	{ title: 'List', icon: list },
	{ title: 'Quote', icon: quote },
];

const completer: Completer<(typeof blocks)[number]> = {
	name: 'blocks',
	triggerPrefix: '/',
	useItems: (filterValue) =>
		useMemo(
			() => [
				blocks
					.filter(({ title }) => title.toLowerCase().startsWith(filterValue.toLowerCase()))
					.map((value) => ({ key: value.title, value, label: value.title })),
			],
			[filterValue],
		),
	getOptionCompletion: ({ title }) => title,
};

const textWithCaret = (text: string): RichTextValue => ({
	...create({ text }),
	start: text.length,
	end: text.length,
});

/** A text field that suggests blocks after a slash. */
export default function AutocompletePage() {
	const styles = useStyles();
	const [record, setRecord] = useState(() => textWithCaret('/'));
	return (
		<SlotFillProvider>
			<View style={styles.page}>
				<Text style={styles.label}>Type a slash, and the first letters of a block’s name</Text>
				<Autocomplete record={record} onChange={setRecord} completers={[completer]} isSelected>
					{({ onKeyDown }) => (
						<TextInput
							style={styles.field}
							value={record.text}
							onChangeText={(text) => setRecord(textWithCaret(text))}
							{...{ onKeyDown }}
						/>
					)}
				</Autocomplete>
			</View>
			<OptionsSlot />
			<View style={styles.bar}>
				<Text style={styles.label}>The editor’s toolbar</Text>
			</View>
		</SlotFillProvider>
	);
}

const useStyles = createStyles((colors) => ({
	page: { flexGrow: 1, padding: 16, gap: 12 },
	label: { color: colors.secondaryText },
	field: { color: colors.text, fontSize: 17, padding: 12, backgroundColor: colors.well },
	bar: {
		height: 44,
		paddingHorizontal: 16,
		justifyContent: 'center',
		borderTopWidth: 1,
		borderColor: colors.separator,
	},
}));
