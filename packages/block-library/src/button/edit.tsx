import {
	type BlockEditProps,
	IsInPage,
	RichText,
	getReadableColor,
	getVisibleColor,
	getColorObjectByAttributeValues,
	getGradientValueBySlug,
	getOwnValue,
	useMobileGlobalStylesColors,
} from '@veltrane/block-editor';
import { Gradient, colorsUtils, getGradientColorGroup } from '@veltrane/components';
import { SERIF } from '@veltrane/components/style';
import { useScreenReaderState } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import type { MarquetView } from '@veltrane/host/marquet';
import { __, _x } from '@veltrane/i18n';
import { type ReactNode, type RefObject, useContext, useEffect, useRef, useState } from 'react';
import { Platform, StyleSheet, Text, View } from 'react-native';
import { ButtonControls, type LinkSheet } from './controls';
import type { ButtonAttributes } from './index';
import { PADDING, getLabelWidths, readRadius } from './size';

interface Props extends BlockEditProps<ButtonAttributes> {
	/** Renders the keyboard shortcut that calls `editLink`. */
	renderKeys?: (editLink: () => void) => ReactNode;
}

const USUAL = { background: '#595959', text: '#fff' };
const OUTLINE_DISTANCE = 5;
const CENTER = { x: 0.5, y: 0.5 };

export function ButtonEdit(props: Props): ReactNode {
	const {
		attributes,
		isSelected,
		mergeBlocks,
		onDeleteBlock,
		onRemove,
		onReplace,
		setAttributes,
		style,
	} = props;
	const { align, linkTarget, rel, text, url, width } = attributes;
	const label = useRef<MarquetView>(null);
	const [linkSheet, setLinkSheet] = useState<LinkSheet>();
	const [placeholderWidth, setPlaceholderWidth] = useState(0);
	const [isFocused, setFocused] = useState(isSelected);
	useLabelFocus(label, isSelected, linkSheet !== undefined);
	const { background, color } = useButtonColors(props);

	const isEmpty = !text?.length;
	const placeholder = isEmpty && !isFocused ? attributes.placeholder || __('Add text…') : '';
	const widths = getLabelWidths(
		props.parentWidth ?? props.blockWidth,
		width,
		placeholder ? placeholderWidth : 0,
	);
	const borderRadius = readRadius(attributes.style?.border?.radius).points;
	const isGradient = colorsUtils.isGradient(background);

	const deleteAtEdge = (forward: boolean) => {
		if (forward || !isEmpty) {
			mergeBlocks?.(forward);
		} else {
			// If this is the last button of its row, the whole row is removed.
			(onDeleteBlock ?? onRemove)?.();
		}
	};

	return (
		<View
			style={[
				styles.box,
				{ borderRadius },
				!width && styles.padded,
				!isGradient && { backgroundColor: background },
			]}
			testID="button-box"
		>
			{isGradient && (
				<Gradient
					gradientValue={background}
					angleCenter={CENTER}
					style={[styles.gradient, { borderRadius }]}
				/>
			)}
			{isSelected && (
				<View
					style={[
						styles.outline,
						{
							borderColor: isGradient ? USUAL.background : background,
							borderRadius: borderRadius && borderRadius + OUTLINE_DISTANCE,
						},
					]}
				/>
			)}
			{placeholder !== '' && (
				<View style={[styles.ruler, { width: widths.maxWidth }]} aria-hidden>
					<Text
						style={styles.placeholder}
						onLayout={({ nativeEvent }) => setPlaceholderWidth(Math.ceil(nativeEvent.layout.width))}
					>
						{placeholder}
					</Text>
				</View>
			)}
			<RichText
				ref={label}
				identifier="text"
				tagName="p"
				value={text}
				onChange={(html) => setAttributes({ text: html })}
				{...widths}
				accessibilityLabel={_x('Button', 'block title')}
				placeholder={placeholder}
				style={{ color, backgroundColor: 'transparent' }}
				selectionColor={color}
				fontSize={style?.fontSize}
				textAlign={align === 'left' || align === 'right' ? align : 'center'}
				unstableOnFocus={() => setFocused(true)}
				onBlur={() => setFocused(false)}
				withoutInteractiveFormatting
				__unstableMobileNoFocusOnMount={!isSelected}
				onMerge={deleteAtEdge}
				onReplace={onReplace}
			/>
			{isSelected && props.renderKeys?.(() => setLinkSheet('address'))}
			{isSelected && (
				<ButtonControls
					{...{
						url,
						rel,
						linkTarget,
						width,
						setAttributes,
						linkSheet,
						setLinkSheet,
					}}
					style={attributes.style}
				/>
			)}
		</View>
	);
}

/**
 * Moves the focus to or from a button's label. On Android, the label loses the focus while a sheet covers it, but not at a desk,
 * where one can write on beside the sheet. Otherwise the label of the selected button gets the focus if a screen reader is on.
 */
function useLabelFocus(
	label: RefObject<MarquetView | null>,
	isSelected: boolean,
	isLinkSheetVisible: boolean,
): void {
	const areSettingsOpen = useSelect(
		(select) => isSelected && Boolean(select('core/edit-post')?.isEditorSidebarOpened()),
		[isSelected],
	);
	const hasScreenReader = useScreenReaderState();
	const isInPage = useContext(IsInPage);
	const isCovered =
		isSelected && !isInPage && Platform.OS === 'android' && (areSettingsOpen || isLinkSheetVisible);
	useEffect(() => {
		if (isCovered) {
			label.current?.blur();
		} else if (isSelected && hasScreenReader) {
			label.current?.focus();
		}
	}, [label, isCovered, isSelected, hasScreenReader]);
}

function useButtonColors({ attributes, style, wrapperProps }: Props): {
	background: string;
	color: string;
} {
	const palette = useMobileGlobalStylesColors();
	const gradients = useMobileGlobalStylesColors('gradients');
	const own = (part: 'background' | 'text'): string | undefined =>
		getOwnValue(attributes.style?.color?.[part], { colors: palette });
	const ofPalette = (slug?: string) =>
		getOwnValue(getColorObjectByAttributeValues(palette, slug).color, { colors: palette });
	// `style` also inherits the background of the surrounding container, in front of which a button of the
	// same colour would be invisible. So `style.backgroundColor` is used only if the theme has a background
	// colour for buttons.
	const isThemed = style?.baseColors?.blocks?.['core/button']?.color?.background;
	const background =
		getGradientValueBySlug(gradients, attributes.gradient) ||
		ofPalette(attributes.backgroundColor) ||
		own('background') ||
		getOwnValue(attributes.style?.color?.gradient, { gradients }) ||
		// The background that a container sets for the buttons in it.
		wrapperProps?.style?.background ||
		wrapperProps?.style?.backgroundColor ||
		(isThemed && style?.backgroundColor) ||
		USUAL.background;
	const chosen = ofPalette(attributes.textColor) || own('text');
	// The first colour of a gradient is judged, as the label begins on it.
	const [[ground] = [background]] = getGradientColorGroup(background);
	const color = chosen
		? getVisibleColor(chosen, ground, 'light')
		: getReadableColor(style?.color || USUAL.text, ground);
	return { background, color };
}

const styles = StyleSheet.create({
	box: { alignSelf: 'flex-start', paddingVertical: 10 },
	padded: { paddingHorizontal: PADDING },
	gradient: { position: 'absolute', inset: 0 },
	outline: {
		position: 'absolute',
		inset: -OUTLINE_DISTANCE,
		borderWidth: 1,
		pointerEvents: 'none',
	},
	ruler: { position: 'absolute', alignItems: 'flex-start', opacity: 0, pointerEvents: 'none' },
	placeholder: { fontFamily: SERIF, fontSize: 16, minHeight: 22 },
});
