import type { Select } from '@veltrane/data';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { unlock } from '../../../lock-unlock';
import { type PrivateDispatch, type PrivateSelect, store } from '../../store';

const selectSite = (select: Select) => select(coreStore);
type SiteSelect = ReturnType<typeof selectSite>;

/**
 * Returns the value that `read` takes from the store of the edited post, the site's records or any other
 * store. The component renders again when the value changes.
 */
export const useEditor = <Value>(
	read: (editor: PrivateSelect, site: SiteSelect, select: Select) => Value,
): Value =>
	useSelect((select) => read(unlock<PrivateSelect>(select(store)), selectSite(select), select));

/** Returns the actions of the edited post's store, including the private ones. */
export const useEditorActions = (): PrivateDispatch =>
	unlock<PrivateDispatch>(useRegistry().dispatch(store));

/** Returns a field of the edited post, including unsaved edits. */
export const useAttribute = (name: string): EntityRecord[string] =>
	useEditor((editor) => editor.getEditedPostAttribute(name));

/** Returns the record of the post's type, once the site has sent it. */
export const usePostType = (): EntityRecord | null | undefined =>
	useEditor((editor, site) => site.getPostType(editor.getEditedPostAttribute('type')));

/** Whether the site lets the user do something with the post, such as "publish" or "assign-tags". */
export const useRight = (action: string): boolean =>
	useEditor((editor) => Boolean(editor.getCurrentPost()._links?.[`vt:action-${action}`]));
