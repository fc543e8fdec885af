import { isKeyboardReturning } from '@veltrane/components';
import { SERIF } from '@veltrane/components/style';
import { useDebounce } from '@veltrane/compose';
import { useDispatch } from '@veltrane/data/react';
import { decodeEntities } from '@veltrane/html';
import { isMoving } from '@veltrane/host/marquet';
import { escapeEditableHTML } from '@veltrane/markup';
import { followRange } from '@veltrane/rich-text';
import { Component, type ReactNode, type RefObject, createRef } from 'react';
import { Platform, StyleSheet, TextInput, type TextInputProps, type TextStyle } from 'react-native';
import { useBlockEditContext } from '../edit-context';
import { store } from '../store';
import { toPixels } from '../styles/global-styles/parse-styles-variables';
import { RichTextWrapper } from './rich-text-wrapper';
import type { RichTextProps } from './types';

interface PlainTextProps
	extends
		Omit<TextInputProps, 'onChange' | 'onFocus' | 'onBlur' | 'placeholderTextColor'>,
		Pick<RichTextProps, 'placeholderTextColor' | 'disableAutocorrection' | 'maxWidth'> {
	value?: string;
	onChange: (text: string) => void;
	onFocus?: () => void;
	onBlur?: () => void;
	isSelected?: boolean;
	/** With version 2, the text is edited in the native rich-text view, but without any formats. */
	__experimentalVersion?: number;
}

const FOCUS_DELAY_ON_ANDROID = 100;
/**
 * Typed text becomes an undo step after a pause of this many milliseconds, or when the field loses the focus.
 */
const UNDO_PAUSE = 1000;

const styles = StyleSheet.create({
	plain: { fontFamily: SERIF, borderWidth: 0, padding: 0, margin: 0 },
});

const toPlainText = (html: string): string => decodeEntities(html.replace(/<br>/gi, '\n'));

function Input({
	ref,
	onChangeText,
	onFocus,
	onBlur,
	...props
}: TextInputProps & { ref: RefObject<TextInput | null> }): ReactNode {
	const { isSelected } = useBlockEditContext();
	const { __unstableMarkLastChangeAsPersistent: endStep } = useDispatch(store);
	const endStepAfterPause = useDebounce(endStep, UNDO_PAUSE);
	return (
		<TextInput
			{...props}
			ref={ref}
			onChangeText={(text) => {
				onChangeText?.(text);
				endStepAfterPause();
			}}
			onFocus={(event) => {
				// The field had the keyboard before a sheet, in which the user has added another block.
				if (!isSelected && isKeyboardReturning()) ref.current?.blur();
				else onFocus?.(event);
			}}
			onBlur={(event) => {
				if (isSelected && isMoving()) ref.current?.focus();
				else onBlur?.(event);
				endStepAfterPause.flush();
			}}
		/>
	);
}

/** A text of a block without any formats. */
export class PlainText extends Component<PlainTextProps> {
	private readonly input = createRef<TextInput>();
	private focusTimer: ReturnType<typeof setTimeout> | undefined;

	override componentDidMount(): void {
		if (!this.props.isSelected || this.input.current?.isFocused()) {
			return;
		}
		if (Platform.OS === 'android') {
			this.focusTimer = setTimeout(() => this.focus(), FOCUS_DELAY_ON_ANDROID);
		} else {
			this.focus();
		}
	}

	/**
	 * Returns where the caret belongs if somebody else has changed the text: a browser moves it to the end then.
	 * A phone's field has neither a `value` nor a `selectionStart`.
	 */
	override getSnapshotBeforeUpdate(): { start: number; end: number } | null {
		const {
			value: was,
			selectionStart,
			selectionEnd,
		} = (this.input.current ?? {}) as Partial<HTMLTextAreaElement>;
		const { value = '' } = this.props;
		return was === undefined || was === value || !this.input.current?.isFocused()
			? null
			: followRange(was, value, { start: selectionStart!, end: selectionEnd! });
	}

	override componentDidUpdate(
		{ isSelected }: PlainTextProps,
		_state: unknown,
		caret: ReturnType<PlainText['getSnapshotBeforeUpdate']>,
	): void {
		if (caret) {
			const field = this.input.current as unknown as HTMLTextAreaElement;
			field.setSelectionRange(caret.start, caret.end);
		}
		if (isSelected && !this.props.isSelected) {
			this.blur();
		}
	}

	override componentWillUnmount(): void {
		clearTimeout(this.focusTimer);
	}

	focus(): void {
		this.input.current?.focus();
	}

	blur(): void {
		this.input.current?.blur();
	}

	private getFontSize(): TextStyle | undefined {
		const { fontSize } = StyleSheet.flatten(this.props.style) ?? {};
		const pixels = fontSize && toPixels(fontSize as number);
		return pixels ? { fontSize: parseFloat(pixels) } : undefined;
	}

	override render(): ReactNode {
		const {
			__experimentalVersion: version,
			style,
			value,
			onChange,
			onFocus,
			...props
		} = this.props;
		const { fontFamily, fontSize, fontWeight } = StyleSheet.flatten(style) ?? {};
		if (version === 2) {
			return (
				<RichTextWrapper
					{...(props as Partial<RichTextProps>)}
					value={escapeEditableHTML(value ?? '')}
					onChange={(html) => onChange(toPlainText(html))}
					identifier="content"
					unstableOnFocus={onFocus}
					fontFamily={fontFamily}
					fontSize={fontSize}
					fontWeight={fontWeight && String(fontWeight)}
					style={style as TextStyle}
					withoutInteractiveFormatting
					disableEditingMenu
					disableSuggestions
					preserveWhiteSpace
					__unstableDisableFormats
					__unstablePastePlainText
				/>
			);
		}
		return (
			<Input
				{...props}
				ref={this.input}
				value={value}
				onChangeText={onChange}
				onFocus={onFocus}
				style={[{ fontFamily: fontFamily ?? SERIF }, style ?? styles.plain, this.getFontSize()]}
				scrollEnabled={false}
				// Lets the post take over a touch that turns into a scroll. It would open an iPhone's keyboard.
				rejectResponderTermination={false}
			/>
		);
	}
}
