import { InspectorControls, IsInPage } from '@veltrane/block-editor';
import {
	PanelBody,
	SelectControl,
	TextControl,
	ToggleControl,
	toLatinDigits,
} from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useContext, useState } from 'react';
import { Platform } from 'react-native';
import { readInteger } from './from-html';
import type { ListAttributes } from './index';

interface OrderedListPanelProps {
	attributes: ListAttributes;
	setAttributes: (attributes: Partial<ListAttributes>) => void;
}

/** The settings for the numbering of a list. */
export function OrderedListPanel({
	attributes: { reversed, start, type },
	setAttributes,
}: OrderedListPanelProps): ReactNode {
	const isInPage = useContext(IsInPage);
	return (
		<InspectorControls __experimentalShareWithChildBlocks>
			<PanelBody title={__('Settings')}>
				<StartValue
					start={start}
					// An empty row doesn't look like a field at a desk. A list that counts down begins with its last number.
					placeholder={isInPage && !reversed ? '1' : undefined}
					onChange={(value) => setAttributes({ start: value })}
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

interface StartValueProps {
	start?: number;
	placeholder?: string;
	onChange: (start: number | undefined) => void;
}

function StartValue({ start, placeholder, onChange }: StartValueProps): ReactNode {
	// A typed minus sign isn't a number yet, but must stay in the field until its digits follow.
	const [typed, setTyped] = useState('');
	const stored = Number.isInteger(start) ? String(start) : '';
	return (
		<TextControl
			label={__('Start value')}
			placeholder={placeholder}
			// The number pad of iOS has no minus sign.
			keyboardType={Platform.OS === 'ios' ? 'numbers-and-punctuation' : 'numeric'}
			value={typed === '-' && !stored ? typed : stored}
			onChange={(text) => {
				setTyped(text);
				onChange(readInteger(toLatinDigits(text)));
			}}
		/>
	);
}
