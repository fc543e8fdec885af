import type { BlockEditProps } from '@veltrane/block-editor';
import { SelectControl, ToggleControl } from '@veltrane/components';
import { __, _x } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { PlaybackSwitches } from '../media/playback-switches';
import type { VideoAttributes } from './index';

export const VideoPlaybackSettings = ({
	attributes,
	setAttributes,
}: Pick<BlockEditProps<VideoAttributes>, 'attributes' | 'setAttributes'>): ReactNode => (
	<>
		<PlaybackSwitches attributes={attributes} setAttributes={setAttributes} />
		<ToggleControl
			label={__('Muted')}
			checked={attributes.muted}
			onChange={(muted) => setAttributes({ muted })}
		/>
		<ToggleControl
			label={__('Playback controls')}
			checked={attributes.controls}
			onChange={(controls) => setAttributes({ controls })}
		/>
		<ToggleControl
			label={__('Play inline')}
			help={__(
				'When enabled, videos will play directly within the webpage on mobile browsers, instead of opening in a fullscreen player.',
			)}
			checked={attributes.playsInline}
			onChange={(playsInline) => setAttributes({ playsInline })}
		/>
		<SelectControl
			label={__('Preload')}
			value={attributes.preload}
			options={[
				{ value: 'auto', label: __('Auto') },
				{ value: 'metadata', label: __('Metadata') },
				{ value: 'none', label: _x('None', 'Preload value') },
			]}
			hideCancelButton
			onChange={(preload) => setAttributes({ preload })}
		/>
	</>
);
