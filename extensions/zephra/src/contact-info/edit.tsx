import {
	type BlockEditProps,
	GlobalStylesContext,
	InnerBlocks,
	InspectorControls,
	OnBackground,
	PlainText,
	getBackground,
	getGradientValueBySlug,
	getOwnValue,
	getReadableColor,
	getVisibleColor,
	store as blockEditorStore,
	useBlockEditContext,
	useLabelColor,
	useMobileGlobalStylesColors,
} from '@veltrane/block-editor';
import type { BlockTemplate } from '@veltrane/blocks';
import { Gradient, PanelBody, ToggleControl, getGradientColorGroup } from '@veltrane/components';
import { usePreferredColorScheme } from '@veltrane/compose';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useEffect, useMemo } from 'react';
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

interface CardAttributes {
	gradient?: string;
	style?: { color?: { gradient?: string } };
}

/** Returns the card's gradient, and the style for the blocks on it. Its first colour is their background. */
function useGradient({ attributes, style }: BlockEditProps<CardAttributes>) {
	const gradients = useMobileGlobalStylesColors('gradients');
	const gradient =
		getGradientValueBySlug(gradients, attributes.gradient) ||
		getOwnValue(attributes.style?.color?.gradient, { gradients });
	const ground = useMemo(() => {
		const [first] = gradient ? getGradientColorGroup(gradient) : [];
		return first ? { ...style, backgroundColor: first[0], padding: 12 } : style;
	}, [gradient, style]);
	return { gradient, ground };
}

export function ContactInfoEdit(card: BlockEditProps<CardAttributes>): ReactNode {
	const { blockWidth, clientId } = card;
	const { gradient, ground = {} } = useGradient(card);
	const background = getBackground(ground);
	const isEmpty = useSelect(
		(select) => !select(blockEditorStore).getBlockCount(clientId),
		[clientId],
	);
	return (
		<View style={background}>
			<Gradient gradientValue={gradient} style={StyleSheet.absoluteFill} />
			<GlobalStylesContext value={ground}>
				<OnBackground style={ground}>
					<InnerBlocks
						allowedBlocks={ALLOWED_BLOCKS}
						template={TEMPLATE}
						templateLock={false}
						templateInsertUpdatesSelection={false}
						renderAppender={isEmpty && EmptyCard}
						blockWidth={blockWidth}
						parentWidth={blockWidth - 2 * background.padding}
					/>
				</OnBackground>
			</GlobalStylesContext>
		</View>
	);
}

/** Without this button, a card whose blocks were all removed couldn't be seen or selected. */
function EmptyCard(): ReactNode {
	const { isSelected } = useBlockEditContext();
	return (
		// The first tap must reach the block list, which selects the card.
		<View pointerEvents={isSelected ? 'auto' : 'none'} style={styles.emptyCard}>
			<InnerBlocks.ButtonBlockAppender />
		</View>
	);
}

export const EmailEdit = (block: BlockEditProps<EmailAttributes>): ReactNode => (
	<ContactFieldEdit
		block={block}
		label={__('Email', 'zephra')}
		keyboardType="email-address"
		autoCapitalize="none"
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
	const { attributes, clientId, isSelected, onFocus, setAttributes } = block;
	const lines = getAddressFields();
	// Takes the focus from the fields when the block is deselected. The fields don't get `isSelected`,
	// because each of them would then take the focus.
	useEffect(
		() =>
			isSelected
				? () =>
						getAddressFields().forEach((_, index) => fields.get(nameField(clientId, index))?.blur())
				: undefined,
		[clientId, isSelected],
	);
	return (
		<View>
			{lines.map(([line, label], index) => (
				<ContactFieldEdit
					key={line}
					{...{ block, index, label }}
					returnKeyType={index < lines.length - 1 ? 'next' : undefined}
					style={styles.addressLine}
					value={attributes[line]}
					onChange={(text) => setAttributes({ [line]: text })}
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
	'autoCapitalize' | 'keyboardType' | 'returnKeyType'
> {
	block: Pick<BlockEditProps<unknown>, 'clientId' | 'onFocus' | 'style'>;
	/** The position among the block's fields, from 0. */
	index?: number;
	label: string;
	value: string;
	onChange: (text: string) => void;
	isSelected?: boolean;
	style?: TextStyle;
}

const TINTS = {
	light: { text: '#1a1a1a', decoration: '#016087', ground: '#fff' },
	dark: { text: '#fff', decoration: '#5198d9', ground: '#000' },
};

/** The fields that are on the screen. Enter moves the focus from one to the next, even to the next block's. */
const fields = new Map<string, PlainText>();
const nameField = (clientId: string | null, index: number) => `${clientId}/${index}`;

function ContactFieldEdit({
	block: { clientId, onFocus, style: blockStyle },
	index = 0,
	label,
	style,
	...props
}: ContactFieldProps): ReactNode {
	const registry = useRegistry();
	const scheme = usePreferredColorScheme();
	const tints = TINTS[scheme];
	const { backgroundColor = tints.ground, baseColors, color: inherited } = blockStyle ?? {};
	const usual = baseColors?.color?.text ?? tints.text;
	// In a container, the theme's colour may be that of the container's background.
	const readable = getReadableColor(usual, tints.ground);
	const isChosen = inherited && inherited !== usual;
	const color = isChosen ? getVisibleColor(inherited, backgroundColor, scheme) : readable;
	const name = nameField(clientId, index);
	const goOn = () => {
		const nextBlock = registry.select(blockEditorStore).getNextBlockClientId(clientId);
		const next = fields.get(nameField(clientId, index + 1)) ?? fields.get(nameField(nextBlock, 0));
		if (next) next.focus();
		else fields.get(name)?.blur();
	};
	return (
		<PlainText
			returnKeyType="next"
			{...props}
			ref={(field) => {
				if (field) fields.set(name, field);
				else fields.delete(name);
			}}
			submitBehavior="submit"
			onSubmitEditing={goOn}
			accessibilityLabel={label}
			placeholder={label}
			placeholderTextColor={useLabelColor()}
			onFocus={onFocus}
			style={[styles.field, style, { color, textDecorationColor: tints.decoration }]}
		/>
	);
}

const styles = StyleSheet.create({
	emptyCard: { marginHorizontal: 8 },
	field: { flexGrow: 1, padding: 0, borderWidth: 0, fontSize: 16 },
	addressLine: { paddingTop: 4, paddingBottom: 4 },
});
