import { type BlockEditProps, InspectorControls } from '@veltrane/block-editor';
import { PanelBody, SelectControl, ToggleControl } from '@veltrane/components';
import { __, perLocale } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import type { SearchAttributes } from './index';

/**
 * Returns the positions of the button that the phone offers. A stored block may also have "button-only",
 * which the phone shows but doesn't offer.
 */
const getPositions = perLocale(() => [
	{ value: 'button-inside', label: __('Button inside'), shortLabel: __('Inside') },
	{ value: 'button-outside', label: __('Button outside'), shortLabel: __('Outside') },
	{ value: 'no-button', label: __('No button'), shortLabel: __('No button') },
]);

export function SearchControls({
	attributes: { buttonPosition, buttonUseIcon, showLabel },
	setAttributes,
}: BlockEditProps<SearchAttributes>): ReactNode {
	const positions = getPositions();
	return (
		<InspectorControls>
			<PanelBody title={__('Search settings')}>
				<ToggleControl
					label={__('Hide search heading')}
					checked={!showLabel}
					onChange={(isHidden) => setAttributes({ showLabel: !isHidden })}
				/>
				<SelectControl
					label={__('Button position')}
					value={positions.find(({ value }) => value === buttonPosition)?.shortLabel ?? ''}
					options={positions}
					onChange={(position) => setAttributes({ buttonPosition: position })}
					hideCancelButton
				/>
				{buttonPosition !== 'no-button' && (
					<ToggleControl
						label={__('Use icon button')}
						checked={buttonUseIcon}
						onChange={(isOn) => setAttributes({ buttonUseIcon: isOn })}
					/>
				)}
			</PanelBody>
		</InspectorControls>
	);
}
