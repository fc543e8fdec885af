import { BlockControls, type BlockEditProps } from '@veltrane/block-editor';
import { ToolbarButton, ToolbarGroup } from '@veltrane/components';
import {
	Button,
	Placeholder,
	TextControl,
	__experimentalHStack as HStack,
} from '@veltrane/components/browser';
import { __, _x } from '@veltrane/i18n';
import { edit, grid, list, rss } from '@veltrane/icons';
import { prependHTTP } from '@veltrane/url';
import { type SyntheticEvent, useState } from 'react';
import type { RssAttributes } from '../../rss';
import { Settings, controlsOf } from '../settings';
import { Preview } from './preview';

export function RSSEdit(props: BlockEditProps<RssAttributes>) {
	const { attributes, setAttributes } = props;
	const { feedURL, blockLayout, displayExcerpt } = attributes;
	const { toggle, range } = controlsOf(props);
	const [isAsking, setIsAsking] = useState(!feedURL);
	function apply(event: SyntheticEvent): void {
		event.preventDefault();
		if (!feedURL) return;
		setAttributes({ feedURL: prependHTTP(feedURL) });
		setIsAsking(false);
	}
	if (isAsking) {
		return (
			<Placeholder
				icon={rss}
				label={__('RSS URL')}
				instructions={__('Display entries from any RSS or Atom feed.')}
			>
				<HStack as="form" className="vt-block-rss__placeholder-form" onSubmit={apply}>
					<TextControl
						className="vt-block-rss__placeholder-input components-flex-block"
						label={__('RSS URL')}
						hideLabelFromVision
						placeholder={__('Enter URL here…')}
						value={feedURL}
						onChange={(typed) => setAttributes({ feedURL: typed })}
					/>
					<Button variant="primary" type="submit">
						{__('Apply')}
					</Button>
				</HStack>
			</Placeholder>
		);
	}
	return (
		<>
			<BlockControls>
				<ToolbarGroup>
					<ToolbarButton icon={edit} title={__('Edit RSS URL')} onClick={() => setIsAsking(true)} />
					<ToolbarButton
						icon={list}
						title={_x('List view', 'RSS block display setting')}
						isActive={blockLayout === 'list'}
						onClick={() => setAttributes({ blockLayout: 'list' })}
					/>
					<ToolbarButton
						icon={grid}
						title={_x('Grid view', 'RSS block display setting')}
						isActive={blockLayout === 'grid'}
						onClick={() => setAttributes({ blockLayout: 'grid' })}
					/>
				</ToolbarGroup>
			</BlockControls>
			<Settings>
				{range('itemsToShow', __('Number of items'), 1, 20)}
				{toggle('displayAuthor', __('Display author'))}
				{toggle('displayDate', __('Display date'))}
				{toggle('displayExcerpt', __('Display excerpt'))}
				{displayExcerpt && range('excerptLength', __('Max number of words in excerpt'), 10, 100)}
				{blockLayout === 'grid' && range('columns', __('Columns'), 2, 6)}
			</Settings>
			<Preview block="core/rss" attributes={attributes} />
		</>
	);
}
