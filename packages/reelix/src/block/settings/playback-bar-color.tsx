import { PanelColorSettings } from '@veltrane/block-editor';
import { PanelBody, SubSheetRow, ToggleControl } from '@veltrane/components';
import { useDebounce } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useRef, useState } from 'react';
import { DOMAIN } from '../../constants';
import type { PanelProps } from './panel-props';

type ColorName = 'seekbarColor' | 'seekbarLoadingColor' | 'seekbarPlayedColor';
type Colors = Partial<Record<ColorName, string>>;

/**
 * The delay, in milliseconds, before a chosen colour is written to the block. Each colour that is written
 * loads a new player.
 */
const WRITE_DELAY = 2000;

export function PlaybackBarColorPanel({ attributes, setAttributes }: PanelProps): ReactNode {
	const { useAverageColor } = attributes;
	const [shown, setShown] = useState<Colors>(attributes);
	const unwritten = useRef<Colors>({});
	const writeSoon = useDebounce(
		() => {
			setAttributes(unwritten.current);
			unwritten.current = {};
		},
		WRITE_DELAY,
		{ onUnmount: 'flush' },
	);
	function change(colors: Colors) {
		setShown((others) => ({ ...others, ...colors }));
		unwritten.current = { ...unwritten.current, ...colors };
		writeSoon();
	}
	const labels: readonly [ColorName, string][] = [
		['seekbarColor', __('Main', DOMAIN)],
		['seekbarLoadingColor', __('Loaded', DOMAIN)],
		['seekbarPlayedColor', __('Progress', DOMAIN)],
	];
	return (
		<SubSheetRow
			leftAlign
			label={__('Playback Bar Color', DOMAIN)}
			value={useAverageColor ? __('Dynamic', DOMAIN) : __('Manual', DOMAIN)}
		>
			<PanelBody>
				<ToggleControl
					label={__('Dynamic color', DOMAIN)}
					help={__('Playback bar colors adapt to the video as it plays.', DOMAIN)}
					checked={useAverageColor}
					onChange={(isOn) => setAttributes({ useAverageColor: isOn })}
				/>
			</PanelBody>
			{!useAverageColor && (
				<PanelColorSettings
					colorSettings={labels.map(([name, label]) => ({
						label,
						value: shown[name] || undefined,
						onChange: (color = '') => change({ [name]: color }),
						onColorCleared: () => change({ [name]: '' }),
					}))}
				/>
			)}
		</SubSheetRow>
	);
}
