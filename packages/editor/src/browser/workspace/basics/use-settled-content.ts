import { useRegistry } from '@veltrane/data/react';
import { useEffect, useState } from 'react';
import { store } from '../../store';
import { useEditor } from './use-editor';

const PAUSE = 300;

/** The post's content as of the last pause in its editing: writing it out and counting it costs the whole post. */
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
