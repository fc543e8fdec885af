/*
 * Runs `HTMLTextInput` against a small store in place of a whole editor. The page provides a
 * registry with that store, whose selectors read a title and HTML and whose actions change them in
 * memory.
 */
import { HTMLTextInput } from '@veltrane/components';
import { createRegistry, createStore } from '@veltrane/data';
import { RegistryProvider } from '@veltrane/data/react';
import { useState } from 'react';
import { View } from 'react-native';

const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;

const post = {
	title: 'A walk in the hills',
	content: Array.from({ length: 12 }, (_, index) =>
		paragraph(
			`Paragraph ${index + 1}, long enough to need more than one line of a phone’s screen.`,
		),
	).join('\n\n'),
};

interface Action extends Partial<typeof post> {
	type: string;
}

/** A store with only those parts of `core/editor` that the text fields use. */
const editor = createStore('core/editor', {
	// Merges the fields of an edit over the post: `{ type: 'EDIT', title: 'Hills' }` changes the
	// title and keeps the content. Other actions return the same state object.
	reducer: (state = post, { type, ...edits }: Action) =>
		type === 'EDIT' ? { ...state, ...edits } : state,
	selectors: {
		getEditedPostAttribute: (state: typeof post, name: keyof typeof post) => state[name],
		getEditedPostContent: (state: typeof post) => state.content,
	},
	actions: {
		editPost: (edits: Partial<typeof post>) => ({ type: 'EDIT', ...edits }),
		// An edit without fields, so the title and the content stay as they are.
		resetEditorBlocks: () => ({ type: 'EDIT' }),
	},
});

/** The text fields of HTML mode, with a post's title and HTML. */
export default function HTMLTextInputPage() {
	// The initialiser runs once per mount, so edits survive renders.
	const [registry] = useState(() => createRegistry([editor]));
	return (
		<RegistryProvider value={registry}>
			<View style={{ flexGrow: 1 }}>
				<HTMLTextInput />
			</View>
		</RegistryProvider>
	);
}
