import { InspectorControls } from '@veltrane/block-editor';
import { PanelBody, SelectControl, TextControl, ToggleControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { readInteger } from './from-html';
import type { ListAttributes } from './index';

interface OrderedListPanelProps {
	attributes: ListAttributes;
	setAttributes: (attributes: Partial<ListAttributes>) => void;
}

/** How a list counts its items. */
export function OrderedListPanel({
	attributes: { reversed, start, type },
	setAttributes,
}: OrderedListPanelProps): ReactNode {
	return (
		<InspectorControls>
			<PanelBody title={__('Settings')}>
				<TextControl
					label={__('Start value')}
					type="number"
					step={1}
					value={Number.isInteger(start) ? String(start) : ''}
					onChange={(text) => setAttributes({ start: readInteger(text) })}
				/>
				<SelectControl
					label={__('Numbering style')}
					value={type ?? 'decimal'}
					options={[
						{ value: 'decimal', label: __('Numbers') },
						{ value: 'upper-alpha', label: __('Uppercase letters') },
						{ value: 'lower-alpha', label: __('Lowercase letters') },
						{ value: 'upper-roman', label: __('Uppercase Roman numerals') },
						{ value: 'lower-roman', label: __('Lowercase Roman numerals') },
					]}
					onChange={(value: string) => setAttributes({ type: value })}
				/>
				<ToggleControl
					label={__('Reverse list numbering')}
					checked={reversed}
					onChange={(isReversed) => setAttributes({ reversed: isReversed || undefined })}
				/>
			</PanelBody>
		</InspectorControls>
	);
}
