import type { BlockEditProps } from '@veltrane/block-editor';
import { SelectControl, ToggleControl } from '@veltrane/components';
import { __, _x } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { type CoreVideoAttributes, playsInline } from './attributes';

export function ReelixCoreVideoSettings({
	attributes,
	setAttributes,
}: Pick<BlockEditProps<CoreVideoAttributes>, 'attributes' | 'setAttributes'>): ReactNode {
	const switches = [
		[
			'autoplay',
			__('Autoplay', 'zephra'),
			__('Autoplay may cause usability issues for some users.', 'zephra'),
		],
		['loop', __('Loop', 'zephra')],
		['muted', __('Muted', 'zephra')],
		['controls', __('Playback Controls', 'zephra')],
		['playsinline', __('Play Inline', 'zephra')],
	] as const;
	const values = { ...attributes, playsinline: playsInline(attributes) };
	return (
		<>
			{switches.map(([name, label, help]) => (
				<ToggleControl
					key={name}
					label={label}
					help={help}
					checked={Boolean(values[name])}
					onChange={(isOn) => setAttributes({ [name]: isOn })}
				/>
			))}
			<SelectControl
				label={__('Preload', 'zephra')}
				value={attributes.preload}
				options={[
					{ value: 'auto', label: _x('Auto', 'Reelix preload setting', 'zephra') },
					{ value: 'metadata', label: _x('Metadata', 'Reelix preload setting', 'zephra') },
					{ value: 'none', label: _x('None', 'Reelix preload setting', 'zephra') },
				]}
				hideCancelButton
				onChange={(preload) => setAttributes({ preload })}
			/>
		</>
	);
}
