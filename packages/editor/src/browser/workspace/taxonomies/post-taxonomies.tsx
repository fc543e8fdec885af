import { withFilters } from '@veltrane/components';
import type { EntityRecord } from '@veltrane/core-data';
import { Fragment, type ReactNode } from 'react';
import { getLabels } from '../../../store/labels';
import { useEditor } from '../basics/use-editor';
import { FlatTermSelector } from './flat-term-selector';
import { HierarchicalTermSelector } from './hierarchical-term-selector';

/** The two selectors for terms. Plug-ins can replace them. */
export const FilteredFlatTermSelector = withFilters('editor.PostTaxonomyType')(FlatTermSelector);
export const FilteredHierarchicalTermSelector =
	withFilters('editor.PostTaxonomyType')(HierarchicalTermSelector);

/** Shows a selector of terms for each taxonomy that is shown for the post's type. */
export function PostTaxonomies({
	taxonomyWrapper = (selector) => selector,
}: {
	taxonomyWrapper?: (selector: ReactNode, taxonomy: EntityRecord) => ReactNode;
}) {
	const type = useEditor((editor) => editor.getCurrentPostType());
	const taxonomies: readonly EntityRecord[] =
		useEditor((_editor, site) => site.getTaxonomies({ per_page: -1 })) ?? [];
	return taxonomies
		.filter(({ types, visibility }) => types.includes(type) && visibility?.show_ui)
		.map((taxonomy) => {
			const Selector = taxonomy.hierarchical
				? FilteredHierarchicalTermSelector
				: FilteredFlatTermSelector;
			return (
				<Fragment key={`taxonomy-${taxonomy.slug}`}>
					{taxonomyWrapper(<Selector slug={taxonomy.slug} />, {
						...taxonomy,
						labels: getLabels(taxonomy),
					})}
				</Fragment>
			);
		});
}
