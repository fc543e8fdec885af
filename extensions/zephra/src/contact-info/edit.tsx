import {
	type BlockEditProps,
	InnerBlocks,
	InspectorControls,
	PlainText,
} from '@veltrane/block-editor';
import type { BlockTemplate } from '@veltrane/blocks';
import { PanelBody, ToggleControl } from '@veltrane/components';
import { useColors } from '@veltrane/components/style';
import { usePreferredColorScheme } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { type ReactNode, type Ref, useEffect, useRef } from 'react';
import { StyleSheet, type TextInputProps, type TextStyle, View } from 'react-native';
import type { AddressAttributes, AddressLine } from './address';
import type { EmailAttributes } from './email';
import type { PhoneAttributes } from './phone';

const ALLOWED_BLOCKS = [
	'zephra/address',
	'zephra/email',
	'zephra/phone',
	'core/heading',
	'core/separator',
	'core/spacer',
];
const TEMPLATE: BlockTemplate = [['zephra/email'], ['zephra/phone'], ['zephra/address']];

export const ContactInfoEdit = (): ReactNode => (
	<InnerBlocks
		allowedBlocks={ALLOWED_BLOCKS}
		template={TEMPLATE}
		templateLock={false}
		templateInsertUpdatesSelection={false}
	/>
);

export const EmailEdit = (block: BlockEditProps<EmailAttributes>): ReactNode => (
	<ContactFieldEdit
		block={block}
		label={__('Email', 'zephra')}
		keyboardType="email-address"
		isSelected={block.isSelected}
		value={block.attributes.email}
		onChange={(email) => block.setAttributes({ email })}
	/>
);

export const PhoneEdit = (block: BlockEditProps<PhoneAttributes>): ReactNode => (
	<ContactFieldEdit
		block={block}
		label={__('Phone number', 'zephra')}
		keyboardType="phone-pad"
		isSelected={block.isSelected}
		value={block.attributes.phone}
		onChange={(phone) => block.setAttributes({ phone })}
	/>
);

const getAddressFields = (): [AddressLine, label: string][] => [
	['address', __('Street Address', 'zephra')],
	['addressLine2', __('Address Line 2', 'zephra')],
	['addressLine3', __('Address Line 3', 'zephra')],
	['city', __('City', 'zephra')],
	['region', __('State/Province/Region', 'zephra')],
	['postal', __('Postal/Zip Code', 'zephra')],
	['country', __('Country', 'zephra')],
];

export function AddressEdit(block: BlockEditProps<AddressAttributes>): ReactNode {
	const { attributes, isSelected, onFocus, setAttributes } = block;
	const fields = useRef<(PlainText | null)[]>([]);
	const lines = getAddressFields();
	// The fields aren't told of the selection: each of them would take the focus.
	useEffect(
		() => (isSelected ? () => fields.current.forEach((field) => field?.blur()) : undefined),
		[isSelected],
	);
	return (
		<View>
			{lines.map(([line, label], index) => (
				<ContactFieldEdit
					key={line}
					ref={(field) => void (fields.current[index] = field)}
					{...{ block, label }}
					style={styles.addressLine}
					value={attributes[line]}
					onChange={(text) => setAttributes({ [line]: text })}
					{...(index < lines.length - 1 && {
						returnKeyType: 'next',
						submitBehavior: 'submit',
						onSubmitEditing: () => fields.current[index + 1]?.focus(),
					})}
				/>
			))}
			<InspectorControls>
				<PanelBody title={__('Address Settings', 'zephra')}>
					<ToggleControl
						label={__('Link address to Google Maps', 'zephra')}
						checked={attributes.linkToGoogleMaps}
						onChange={(linkToGoogleMaps) => {
							setAttributes({ linkToGoogleMaps });
							onFocus();
						}}
					/>
				</PanelBody>
			</InspectorControls>
		</View>
	);
}

interface ContactFieldProps extends Pick<
	TextInputProps,
	'keyboardType' | 'onSubmitEditing' | 'returnKeyType' | 'submitBehavior'
> {
	block: Pick<BlockEditProps<unknown>, 'onFocus' | 'style'>;
	label: string;
	value: string;
	onChange: (text: string) => void;
	isSelected?: boolean;
	ref?: Ref<PlainText>;
	style?: TextStyle;
}

const TINTS = {
	light: { text: '#1a1a1a', decoration: '#016087' },
	dark: { text: '#fff', decoration: '#5198d9' },
};

function ContactFieldEdit({ block, label, style, ...props }: ContactFieldProps): ReactNode {
	const tints = TINTS[usePreferredColorScheme()];
	const color = block.style?.baseColors?.color?.text ?? tints.text;
	return (
		<PlainText
			{...props}
			accessibilityLabel={label}
			placeholder={label}
			placeholderTextColor={useColors().secondaryText}
			onFocus={block.onFocus}
			style={[styles.field, style, { color, textDecorationColor: tints.decoration }]}
		/>
	);
}

const styles = StyleSheet.create({
	field: { flexGrow: 1, padding: 0, borderWidth: 0, fontSize: 16 },
	addressLine: { paddingTop: 4, paddingBottom: 4 },
});
