import type { BlockEditProps } from '@veltrane/block-editor';
import { Placeholder, Spinner, VisuallyHidden } from '@veltrane/components/browser';
import { useInstanceId } from '@veltrane/compose';
import type { EntityRecord } from '@veltrane/core-data';
import { useEntityRecords } from '@veltrane/core-data/react';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { pin } from '@veltrane/icons';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import type { CategoriesAttributes } from '../../categories';
import { Settings, controlsOf } from '../settings';

function Categories({
	attributes,
	className,
}: {
	attributes: CategoriesAttributes;
	className?: string;
}) {
	const { displayAsDropdown, showEmpty, showHierarchy, showOnlyTopLevel, showPostCounts } =
		attributes;
	const id = String(useInstanceId(Categories, 'blocks-category-select'));
	const { records, hasResolved } = useEntityRecords('taxonomy', 'category', {
		per_page: -1,
		hide_empty: !showEmpty,
		context: 'view',
		...(showOnlyTopLevel && { parent: 0 }),
	});
	if (!hasResolved)
		return (
			<Placeholder className={className} icon={pin} label={__('Categories')}>
				<Spinner />
			</Placeholder>
		);
	if (!records?.length)
		return (
			<p className={className}>
				{__(
					'Your site does not have any posts, so there is nothing to display here at the moment.',
				)}
			</p>
		);

	const under = (parent: number) =>
		showHierarchy ? records.filter((category) => category.parent === parent) : [];
	const roots = showHierarchy ? under(0) : records;
	const nameOf = ({ name }: EntityRecord) => decodeEntities(name ?? '').trim() || __('(Untitled)');
	const countOf = ({ count }: EntityRecord) => (showPostCounts ? ` (${count})` : '');
	const toItem = (category: EntityRecord): ReactNode => (
		<li key={category.id} className={`cat-item cat-item-${category.id}`}>
			<a href={category.link} target="_blank" rel="noreferrer noopener">
				{nameOf(category)}
			</a>
			{countOf(category)}
			{under(category.id).length > 0 && (
				<ul className="children">{under(category.id).map(toItem)}</ul>
			)}
		</li>
	);
	const toOptions = (categories: readonly EntityRecord[], level: number): ReactNode[] =>
		categories.flatMap((category) => [
			<option key={category.id} className={`level-${level}`}>
				{'\u00A0'.repeat(3 * level) + nameOf(category) + countOf(category)}
			</option>,
			...toOptions(under(category.id), level + 1),
		]);
	return displayAsDropdown ? (
		<div className={clsx(className, 'vt-block-categories-dropdown')}>
			<VisuallyHidden as="label" htmlFor={id}>
				{__('Categories')}
			</VisuallyHidden>
			<select id={id}>
				<option>{__('Select Category')}</option>
				{toOptions(roots, 0)}
			</select>
		</div>
	) : (
		<ul className={clsx(className, 'vt-block-categories-list')}>{roots.map(toItem)}</ul>
	);
}

export function CategoriesEdit(props: BlockEditProps<CategoriesAttributes>) {
	const { attributes } = props;
	const { toggle } = controlsOf(props);
	return (
		<>
			<Settings>
				{toggle('displayAsDropdown', __('Display as dropdown'))}
				{toggle('showPostCounts', __('Show post counts'))}
				{toggle('showOnlyTopLevel', __('Show only top level categories'))}
				{toggle('showEmpty', __('Show empty categories'))}
				{!attributes.showOnlyTopLevel && toggle('showHierarchy', __('Show hierarchy'))}
			</Settings>
			<Categories attributes={attributes} className={attributes.className} />
		</>
	);
}
