import type { Select } from '@veltrane/data';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { unlock } from '../../../lock-unlock';
import { type PrivateDispatch, type PrivateSelect, store } from '../../store';

const selectSite = (select: Select) => select(coreStore);
type SiteSelect = ReturnType<typeof selectSite>;

/** Follows what `read` takes from the edited post's store, the site's records and any other store. */
export const useEditor = <Value>(
	read: (editor: PrivateSelect, site: SiteSelect, select: Select) => Value,
): Value =>
	useSelect((select) => read(unlock<PrivateSelect>(select(store)), selectSite(select), select));

/** The edited post's actions, the private ones among them. */
export const useEditorActions = (): PrivateDispatch =>
	unlock<PrivateDispatch>(useRegistry().dispatch(store));

/** A field of the post with its edits. */
export const useAttribute = (name: string): EntityRecord[string] =>
	useEditor((editor) => editor.getEditedPostAttribute(name));

/** The record of the post's type, once the site has sent it. */
export const usePostType = (): EntityRecord | null | undefined =>
	useEditor((editor, site) => site.getPostType(editor.getEditedPostAttribute('type')));

/** Whether the site lets the user do this with the post, such as "publish" or "assign-tags". */
export const useRight = (action: string): boolean =>
	useEditor((editor) => Boolean(editor.getCurrentPost()._links?.[`vt:action-${action}`]));
