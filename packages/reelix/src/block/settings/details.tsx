import { BottomSheetTextControl, PanelBody, TextControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { DOMAIN } from '../../constants';
import { VideoNotOwnedNotice } from './not-owned-notice';
import type { PanelProps } from './panel-props';

export const DetailsPanel = ({
	attributes,
	setAttributes,
	videoBelongToSite: isOwn,
}: PanelProps & { videoBelongToSite: boolean }): ReactNode => (
	<PanelBody title={__('Details', DOMAIN)}>
		<TextControl
			label={__('Title', DOMAIN)}
			value={attributes.title ?? ''}
			placeholder={isOwn ? __('Add title', DOMAIN) : __('No title', DOMAIN)}
			disabled={!isOwn}
			onChange={(title) => setAttributes({ title })}
		/>
		<BottomSheetTextControl
			label={__('Description', DOMAIN)}
			initialValue={attributes.description}
			placeholder={isOwn ? __('Add description', DOMAIN) : __('No description', DOMAIN)}
			disabled={!isOwn}
			onChange={(description) => setAttributes({ description })}
		/>
		{!isOwn && <VideoNotOwnedNotice />}
	</PanelBody>
);
