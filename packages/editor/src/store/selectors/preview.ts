import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { createRegistrySelector } from '@veltrane/data';
import { addQueryArgs } from '@veltrane/url';
import { AUTOSAVE_PROPERTIES, TEMPLATE_POST_TYPE } from '../constants';
import type { State } from '../state';
import {
	getCurrentPost,
	getCurrentPostId,
	getCurrentPostType,
	getEditedPostAttribute,
	getPostRawValue,
} from './post';
import { isSavingPost } from './saving';

/** Returns a field of the user's last autosave. */
export const getAutosaveAttribute = createRegistrySelector(
	(select) => (state: State, name: string) => {
		if (!AUTOSAVE_PROPERTIES.includes(name) && name !== 'preview_link') {
			return undefined;
		}
		const postType = getCurrentPostType(state);
		if (postType === TEMPLATE_POST_TYPE) {
			return false;
		}
		const { getAutosave, getCurrentUser } = select(coreStore);
		const autosave: EntityRecord | undefined = getAutosave(
			postType!,
			getCurrentPostId(state)!,
			getCurrentUser()?.id,
		);
		return autosave && getPostRawValue(autosave[name]);
	},
);

export function getEditedPostPreviewLink(state: State): string | undefined {
	if (isSavingPost(state)) {
		return undefined;
	}
	let link = getAutosaveAttribute(state, 'preview_link') as string | undefined;
	if (!link || getCurrentPost(state).status === 'draft') {
		const address: string | undefined = getEditedPostAttribute(state, 'link');
		link = address && addQueryArgs(address, { preview: true });
	}
	const featuredMedia: number | undefined = getEditedPostAttribute(state, 'featured_media');
	return link && featuredMedia ? addQueryArgs(link, { _thumbnail_id: featuredMedia }) : link;
}
