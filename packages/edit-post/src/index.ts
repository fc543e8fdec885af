import '@veltrane/format-library';
import { type ReactElement, createElement } from 'react';
import { Editor } from './editor';
import { setPreferenceDefaults } from './preference-defaults';

export type { EditorProps } from './editor';
export { store } from './store';

/** The element that shows the editor; what the host says of its post is laid over its properties. */
export function initializeEditor(
	_id: string,
	postType: string,
	postId: number,
): ReactElement<{ postType: string; postId: number }> {
	setPreferenceDefaults();
	return createElement(Editor, { postType, postId });
}
