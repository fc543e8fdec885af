// The three parts of a search form: label, field and button. The text of each can be edited in its place.
import {
	type BlockEditProps,
	ChildrenStyles,
	PlainText,
	RichText,
	getHintColor,
	getReadableColor,
	getOwnValue,
	store as blockEditorStore,
	useMobileGlobalStylesColors,
} from '@veltrane/block-editor';
import { Icon } from '@veltrane/components';
import { createStyles, fontSize, radius, spacing, useColors } from '@veltrane/components/style';
import { useScreenReaderState } from '@veltrane/compose';
import { useDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { search } from '@veltrane/icons';
import { type ReactNode, useContext, useState } from 'react';
import { View, type ViewProps } from 'react-native';
import { useThemeTextColor } from '../text/style';
import type { SearchAttributes } from './index';

type Props = BlockEditProps<SearchAttributes>;

export const MIN_BUTTON_WIDTH = 75;
/** The part of the width that the block's margin and the button's padding take up. */
export const MARGINS = 20;

interface SpokenProps extends ViewProps {
	/** The label by which tests find the part. It is used while no screen reader is on. */
	name: string;
	label: string;
	hint: string;
}

function Spoken({ name, label, hint, ...props }: SpokenProps): ReactNode {
	const isHeard = useScreenReaderState();
	return (
		<View
			{...props}
			accessible
			accessibilityRole="none"
			accessibilityLabel={isHeard ? label : name}
			accessibilityHint={isHeard ? hint : undefined}
		/>
	);
}

export const Label = ({ attributes: { label = '' }, setAttributes, style }: Props): ReactNode => (
	<Spoken
		name="search-block-label"
		label={`${__('Search block label. Current text is')} ${label}`}
		hint={__('Double tap to edit label text')}
	>
		<RichText
			identifier="label"
			tagName="p"
			placeholder={__('Add label…')}
			value={label}
			onChange={(html) => setAttributes({ label: html })}
			style={{ color: useThemeTextColor({ baseColors: style?.baseColors }) }}
			withoutInteractiveFormatting
			__unstableMobileNoFocusOnMount
		/>
	</Spoken>
);

export function Field(props: Props & { frameStyle: ViewProps['style'] }): ReactNode {
	const { attributes, clientId, frameStyle, isSelected, setAttributes, style } = props;
	const { placeholder } = attributes;
	const { selectionChange } = useDispatch(blockEditorStore);
	const styles = useStyles();
	const colors = useColors();
	const [hasFocus, setHasFocus] = useState(false);
	const container = useContext(ChildrenStyles);
	const { text, background } = container
		? { text: container.color }
		: (style?.baseColors?.color ?? {});
	// The block's own background, which comes with a padding, is that of the button.
	const ground = (!style?.padding && style?.backgroundColor) || background;
	const page = container ? undefined : colors.background;
	const color = getReadableColor(text ?? colors.text, ground ?? page);
	const state = placeholder
		? `${__('Current placeholder text is')} ${placeholder}`
		: __('No custom placeholder set');
	return (
		<Spoken
			name="search-block-input"
			label={`${__('Search input field.')} ${state}`}
			hint={__('Double tap to edit placeholder text')}
			style={frameStyle}
		>
			<PlainText
				// The field gives up the keyboard when `isSelected` becomes false.
				isSelected={isSelected && hasFocus}
				numberOfLines={1}
				value={placeholder}
				placeholder={__('Optional placeholder…')}
				placeholderTextColor={text || ground ? getHintColor(color, ground) : colors.secondaryText}
				onChange={(value) => setAttributes({ placeholder: value })}
				onFocus={() => {
					setHasFocus(true);
					// Also takes the caret out of the block's other texts, to which the toolbar would still belong.
					selectionChange(clientId);
				}}
				onBlur={() => setHasFocus(false)}
				style={[styles.field, { color }]}
			/>
		</Spoken>
	);
}

export function Button(props: Props & { onWidth: (width: number) => void }): ReactNode {
	const { attributes, blockWidth, onWidth, setAttributes, style } = props;
	const { buttonText = '', buttonUseIcon } = attributes;
	const styles = useStyles();
	const [hasFocus, setHasFocus] = useState(false);
	const ofTheme = style?.baseColors?.blocks?.['core/button']?.color;
	const colors = useMobileGlobalStylesColors();
	const given = (part: 'background' | 'text'): string | undefined =>
		getOwnValue(attributes.style?.color?.[part], { colors }) ?? ofTheme?.[part];
	// `style` also inherits the background around the block, in front of which a button of the same colour
	// would be invisible. So `style.backgroundColor` is used only if the block has a background colour of its
	// own.
	const backgroundColor =
		(attributes.backgroundColor && style?.backgroundColor) || given('background');
	const color =
		style?.color ?? given('text') ?? getReadableColor(styles.buttonText.color, backgroundColor);
	const onLayout: ViewProps['onLayout'] = ({ nativeEvent: { layout } }) => {
		if (layout.width) onWidth(layout.width);
	};
	return (
		<View style={[styles.button, backgroundColor ? { backgroundColor } : undefined]}>
			{buttonUseIcon ? (
				<View onLayout={onLayout}>
					<Icon icon={search} style={{ color }} />
				</View>
			) : (
				<Spoken
					name="search-block-button"
					label={`${__('Search button. Current button text is')} ${buttonText}`}
					hint={__('Double tap to edit button text')}
					onLayout={onLayout}
				>
					<RichText
						identifier="buttonText"
						tagName="p"
						placeholder={hasFocus || buttonText ? '' : __('Add button text')}
						value={buttonText}
						onChange={(html) => setAttributes({ buttonText: html })}
						unstableOnFocus={() => setHasFocus(true)}
						onBlur={() => setHasFocus(false)}
						textAlign="center"
						minWidth={MIN_BUTTON_WIDTH}
						maxWidth={blockWidth - MARGINS}
						style={{ color, backgroundColor: 'transparent' }}
						selectionColor={color}
						withoutInteractiveFormatting
						__unstableMobileNoFocusOnMount
					/>
				</Spoken>
			)}
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	field: { minHeight: 40, paddingHorizontal: spacing.small, fontSize: fontSize.heading },
	button: {
		minHeight: 40,
		alignItems: 'center',
		justifyContent: 'center',
		padding: spacing.small,
		borderRadius: radius.small,
		backgroundColor: colors.accent,
	},
	buttonText: { color: colors.background },
}));
