import { BlockAlignmentControl } from '@veltrane/block-editor';
import {
	PanelBody,
	QueryControls,
	type QueryControlsProps,
	RangeControl,
	ToggleControl,
} from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { type LatestPostsAttributes as Attributes, metadata } from './index';

const MIN_EXCERPT_LENGTH = 10;
const MAX_EXCERPT_LENGTH = 100;

interface LatestPostsControlsProps {
	attributes: Attributes;
	categories: QueryControlsProps['categoriesList'];
	setAttributes: (attributes: Partial<Attributes>) => void;
}

export function LatestPostsControls({
	attributes,
	categories,
	setAttributes,
}: LatestPostsControlsProps): ReactNode {
	const { displayFeaturedImage, displayPostContent } = attributes;
	const isExcerpt = attributes.displayPostContentRadio === 'excerpt';
	const toggle = (
		name:
			| 'displayPostContent'
			| 'displayPostDate'
			| 'displayFeaturedImage'
			| 'addLinkToFeaturedImage',
	) => ({
		checked: attributes[name],
		onChange: (isOn: boolean) => setAttributes({ [name]: isOn }),
	});
	return (
		<>
			<PanelBody title={__('Post content')}>
				<ToggleControl label={__('Show post content')} {...toggle('displayPostContent')} />
				{displayPostContent && (
					<ToggleControl
						label={__('Only show excerpt')}
						checked={isExcerpt}
						onChange={(isOn) =>
							setAttributes({ displayPostContentRadio: isOn ? 'excerpt' : 'full_post' })
						}
					/>
				)}
				{displayPostContent && isExcerpt && (
					<RangeControl
						label={__('Excerpt length (words)')}
						value={attributes.excerptLength}
						onChange={(excerptLength) => setAttributes({ excerptLength })}
						min={MIN_EXCERPT_LENGTH}
						max={MAX_EXCERPT_LENGTH}
					/>
				)}
			</PanelBody>
			<PanelBody title={__('Post meta')}>
				<ToggleControl label={__('Display post date')} {...toggle('displayPostDate')} />
			</PanelBody>
			<PanelBody title={__('Featured image')}>
				<ToggleControl label={__('Display featured image')} {...toggle('displayFeaturedImage')} />
				{displayFeaturedImage && (
					<>
						<BlockAlignmentControl
							isBottomSheetControl
							controls={metadata.attributes.featuredImageAlign.enum}
							value={attributes.featuredImageAlign}
							onChange={(align) =>
								setAttributes({ featuredImageAlign: align as Attributes['featuredImageAlign'] })
							}
						/>
						<ToggleControl
							label={__('Add link to featured image')}
							separatorType="topFullWidth"
							{...toggle('addLinkToFeaturedImage')}
						/>
					</>
				)}
			</PanelBody>
			<PanelBody title={__('Sorting and filtering')}>
				<QueryControls
					order={attributes.order as QueryControlsProps['order']}
					orderBy={attributes.orderBy as QueryControlsProps['orderBy']}
					numberOfItems={attributes.postsToShow}
					categoriesList={categories}
					onOrderChange={(order) => setAttributes({ order })}
					onOrderByChange={(orderBy) => setAttributes({ orderBy })}
					onNumberOfItemsChange={(postsToShow) => setAttributes({ postsToShow })}
				/>
			</PanelBody>
		</>
	);
}
