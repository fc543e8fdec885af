/*
 * Shows `MarquetView` with headings, inline formats, a placeholder and centred lines. `Field`
 * closes the loop around the view: a change event becomes the text of the next render, and a
 * reported content size becomes its height. Props given to a `Field` are spread last, so
 * `fontSize={24}` wins over the default of 16.
 */
import {
	type MarquetSize,
	type MarquetText,
	MarquetView,
	type MarquetViewProps,
} from '@veltrane/host/marquet';
import { usePreferredColorSchemeStyle } from '@veltrane/compose';
import { useState } from 'react';
import { View } from 'react-native';

/** A rich-text view that keeps its text, event counter and size in its state, as the editor does. */
function Field({
	html,
	tag = 'p',
	...props
}: { html: string; tag?: string } & Partial<MarquetViewProps>) {
	// `html` is just the starting text. On a change the event's fields replace it, and `tag` and
	// `selection` are set after them, so the tag from the props stays.
	const [text, setText] = useState<MarquetText>({ text: html, tag, selection: null });
	// Undefined until the view first reports its size, which leaves the height unset until then.
	const [size, setSize] = useState<MarquetSize>();
	const colors = usePreferredColorSchemeStyle(
		{ color: '#1a1a1a', placeholder: '#a7aaad', link: '#016087' },
		{ color: '#fff', placeholder: '#646970', link: '#5198d9' },
	);
	return (
		<MarquetView
			text={{ ...text, linkTextColor: colors.link }}
			color={colors.color}
			selectionColor={colors.color}
			placeholderTextColor={colors.placeholder}
			fontFamily="serif"
			fontSize={16}
			onChange={({ nativeEvent }) => setText({ ...nativeEvent, tag, selection: null })}
			onContentSizeChange={setSize}
			style={{ height: size?.height }}
			{...props}
		/>
	);
}

export default function MarquetPage() {
	return (
		<View style={{ padding: 16, gap: 16 }}>
			<Field html="<p>A morning by the sea</p>" fontSize={24} fontWeight="bold" lineHeight={1} />
			<Field html="<h2>Before the harbour wakes</h2>" tag="h2" />
			<Field html='<p>The boats are <strong>still</strong>, the <em>gulls</em> are not. A <a href="https://example.org">path</a> leads <s>down</s> <mark style="background-color:rgba(0, 0, 0, 0);color:#cf2e2e" class="has-inline-color">along the wall</mark> to the <code>old quay</code>.</p>' />
			<Field html="" placeholder="Start writing…" />
			<Field html="<p>Two lines<br>and an empty one<br></p>" textAlign="center" />
		</View>
	);
}
