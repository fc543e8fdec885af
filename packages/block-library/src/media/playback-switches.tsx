import { ToggleControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';

interface Playback {
	autoplay?: boolean;
	loop?: boolean;
}

interface PlaybackSwitchesProps {
	attributes: Playback;
	setAttributes: (attributes: Playback) => void;
}

/** The playback settings that the video and audio blocks share. */
export const PlaybackSwitches = ({
	attributes,
	setAttributes,
}: PlaybackSwitchesProps): ReactNode => (
	<>
		<ToggleControl
			label={__('Autoplay')}
			help={__('Autoplay may cause usability issues for some users.')}
			checked={attributes.autoplay}
			onChange={(autoplay) => setAttributes({ autoplay })}
		/>
		<ToggleControl
			label={__('Loop')}
			checked={attributes.loop}
			onChange={(loop) => setAttributes({ loop })}
		/>
	</>
);
