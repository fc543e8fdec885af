import { useRegistry } from '@veltrane/data/react';
import { useEffect, useState } from 'react';
import { store } from '../../store';
import { useEditor } from './use-editor';

const PAUSE = 300;

/**
 * Returns the post's content as it was at the last pause in editing. To serialize the content and count its
 * words takes time for the whole post, so it doesn't happen at every key stroke.
 */
export function useSettledContent(): string {
	const editor = useRegistry().select(store);
	const [content, setContent] = useState<string>(editor.getEditedPostContent);
	const { post, edits } = useEditor((follow) => ({
		post: follow.getCurrentPost(),
		edits: follow.getPostEdits(),
	}));
	useEffect(() => {
		const timer = setTimeout(() => setContent(editor.getEditedPostContent()), PAUSE);
		return () => clearTimeout(timer);
	}, [editor, post, edits]);
	return content;
}
