import type { BlockEditProps } from '@veltrane/block-editor';
import { SelectControl } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import type { ArchivesAttributes } from '../../archives';
import { Settings, controlsOf } from '../settings';
import { Preview } from './preview';

export function ArchivesEdit(props: BlockEditProps<ArchivesAttributes>) {
	const { attributes, setAttributes } = props;
	const { toggle } = controlsOf(props);
	const periods = [
		{ value: 'yearly', label: __('Year') },
		{ value: 'monthly', label: __('Month') },
		{ value: 'weekly', label: __('Week') },
		{ value: 'daily', label: __('Day') },
	];
	return (
		<>
			<Settings>
				{toggle('displayAsDropdown', __('Display as dropdown'))}
				{attributes.displayAsDropdown && toggle('showLabel', __('Show label'))}
				{toggle('showPostCounts', __('Show post counts'))}
				<SelectControl
					label={__('Group by:')}
					options={periods}
					value={attributes.type}
					onChange={(type) => setAttributes({ type })}
				/>
			</Settings>
			<Preview block="core/archives" attributes={attributes} skipBlockSupportAttributes />
		</>
	);
}
