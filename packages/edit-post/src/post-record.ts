import { type EntityRecord, prepareContent } from '@veltrane/core-data';

export interface InitialPost {
	postId: number;
	postType: string;
	initialTitle?: string;
	initialHtml?: string;
	featuredImageId?: number;
}

/** Returns the host's post in the form of a record from the server. */
export const createPostRecord = ({
	postId,
	postType,
	initialTitle,
	initialHtml,
	featuredImageId,
}: InitialPost): EntityRecord => ({
	id: postId,
	title: { raw: initialTitle || '' },
	featured_media: featuredImageId,
	content: { raw: prepareContent(initialHtml || '') },
	type: postType,
	status: 'draft',
	meta: [],
});
