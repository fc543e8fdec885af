import { __ } from '@veltrane/i18n';
import { useState } from 'react';
import { useEditor } from '../basics/use-editor';
import {
	FilteredFlatTermSelector,
	FilteredHierarchicalTermSelector,
} from '../taxonomies/post-taxonomies';
import { CheckPanel } from './check-panel';

/**
 * Returns the ids of the post's terms in a taxonomy. Returns undefined if the post's type doesn't have the
 * taxonomy, or the site hasn't described it yet.
 */
const useTermIds = (slug: string): readonly number[] | undefined =>
	useEditor((editor, site) => {
		const taxonomy = site.getTaxonomy(slug);
		return taxonomy?.types.includes(editor.getCurrentPostType())
			? editor.getEditedPostAttribute(taxonomy.rest_base)
			: undefined;
	});

export function TagsSuggestionPanel() {
	const ids = useTermIds('post_tag');
	// Decided only once, when the tags are first known. So the panel stays when the user adds a tag.
	const [hadTags, setHadTags] = useState<boolean>();
	if (ids && hadTags === undefined) setHadTags(ids.length > 0);
	return (
		hadTags === false && (
			<CheckPanel value={__('Add tags')}>
				<p>
					{__(
						'Tags help users and search engines navigate your site and find your content. Add a few keywords to describe your post.',
					)}
				</p>
				<FilteredFlatTermSelector slug="post_tag" />
			</CheckPanel>
		)
	);
}

export function CategorySuggestionPanel() {
	const ids = useTermIds('category');
	const standard = useEditor((_editor, site) => {
		const id =
			site.canUser('read', 'settings') &&
			site.getEntityRecord('root', 'site', undefined)?.default_category;
		return id ? site.getEntityRecord('taxonomy', 'category', id) : undefined;
	});
	// The panel stays while the user follows its suggestion.
	const [isShown, setIsShown] = useState(false);
	if (!isShown && standard && ids?.every((id) => id === standard.id)) setIsShown(true);
	return (
		isShown && (
			<CheckPanel value={__('Assign a category')}>
				<p>
					{__(
						'Categories provide a helpful way to group related posts together and to quickly tell readers what a post is about.',
					)}
				</p>
				<FilteredHierarchicalTermSelector slug="category" />
			</CheckPanel>
		)
	);
}
