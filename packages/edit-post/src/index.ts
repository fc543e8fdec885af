import '@veltrane/format-library';
import { type ReactElement, createElement } from 'react';
import { Editor } from './editor';
import { setPreferenceDefaults } from './preference-defaults';

export type { EditorProps } from './editor';
export { store } from './store';

/** Selects the links to the post in the bar that a site shows above its pages. @public */
export const VIEW_AS_LINK_SELECTOR = '#vt-admin-bar-view a';
/** @public */
export const VIEW_AS_PREVIEW_LINK_SELECTOR = '#vt-admin-bar-preview a';

/** Returns the element that shows the editor. The host's own props are merged over those of the element. */
export function initializeEditor(
	_id: string,
	postType: string,
	postId: number,
): ReactElement<{ postType: string; postId: number }> {
	setPreferenceDefaults();
	return createElement(Editor, { postType, postId });
}
