import { PanelBody, SubSheetRow, ToggleControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { DOMAIN } from '../../constants';
import type { PanelProps } from './panel-props';

function getAutoplayHelp(isOn: boolean, playsOnHover: boolean): string {
	if (playsOnHover) {
		return __('Autoplay is turned off as the preview on hover is active.', DOMAIN);
	}
	const help = __('Start playing the video as soon as the page loads.', DOMAIN);
	const note = __('Note: Autoplaying videos may cause usability issues for some visitors.', DOMAIN);
	return isOn ? `${help}\n\n${note}` : help;
}

export function PlaybackSettingsPanel({ attributes, setAttributes }: PanelProps): ReactNode {
	const playsOnHover = Boolean(attributes.posterData?.previewOnHover);
	const flag = (name: 'autoplay' | 'loop' | 'muted' | 'controls' | 'playsinline') => ({
		checked: Boolean(attributes[name]),
		onChange: (isOn: boolean) => setAttributes({ [name]: isOn }),
	});
	return (
		<SubSheetRow leftAlign label={__('Playback Settings', DOMAIN)}>
			<PanelBody>
				<ToggleControl
					label={__('Autoplay', DOMAIN)}
					help={(isOn) => getAutoplayHelp(isOn, playsOnHover)}
					{...flag('autoplay')}
					{...(playsOnHover && { checked: false, disabled: true })}
				/>
				<ToggleControl
					label={__('Loop', DOMAIN)}
					help={__('Restarts the video when it reaches the end.', DOMAIN)}
					{...flag('loop')}
				/>
				<ToggleControl label={__('Muted', DOMAIN)} {...flag('muted')} />
				<ToggleControl
					label={__('Show Controls', DOMAIN)}
					help={__('Display the video playback controls.', DOMAIN)}
					{...flag('controls')}
				/>
				<ToggleControl
					label={__('Play Inline', DOMAIN)}
					help={__('Play the video inline instead of full-screen on mobile devices.', DOMAIN)}
					{...flag('playsinline')}
				/>
				<ToggleControl
					label={__('Preload Metadata', DOMAIN)}
					help={__('Preload the video metadata when the page is loaded.', DOMAIN)}
					checked={attributes.preload === 'metadata'}
					onChange={(isOn) => setAttributes({ preload: isOn ? 'metadata' : 'none' })}
				/>
			</PanelBody>
		</SubSheetRow>
	);
}
