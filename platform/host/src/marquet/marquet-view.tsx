import { Component, createRef } from 'react';
import type { ComponentRef } from 'react';
import type { NativeSyntheticEvent } from 'react-native';

import NativeMarquet, { Commands } from '../specs/MarquetNativeComponent';
import { areEventsLate } from './all-events';
import type {
	MarquetBlurEvent,
	MarquetChangeEvent,
	MarquetFocusEvent,
	MarquetKeyEvent,
	MarquetPasteEvent,
	MarquetSelectionEvent,
	MarquetSize,
	MarquetViewProps,
} from './contract';
import { hearOnceDrawn, hearPress, hearText } from './drawing';
import { type Holder, ask, dismiss, gain, hasKeyboard, isAwaited, leave, lose } from './keyboard';
import { withStyleApart } from './style-apart';

type NativeView = ComponentRef<typeof NativeMarquet>;

/*
 * The native views of different hosts report the same things in different ways. The functions here convert
 * their events into a uniform form.
 */

const withData = <Data,>(
	event: NativeSyntheticEvent<unknown>,
	nativeEvent: Data,
): NativeSyntheticEvent<Data> => Object.assign(event, { nativeEvent });

/** Removes the `number` 0, which generated code sends if a view doesn't tell which text its event is about. */
const withName = <Data extends { number?: number }>(event: NativeSyntheticEvent<Data>) =>
	withData(event, { ...event.nativeEvent, number: event.nativeEvent.number || undefined });

/** The data of a paste event. If the clipboard lacks a part, some hosts leave it out and others send null. */
type Clipboard = {
	[Part in keyof MarquetPasteEvent['nativeEvent']]?: MarquetPasteEvent['nativeEvent'][Part] | null;
};

/** A field of formatted text, shown and edited by the host's native view. */
export class MarquetView extends Component<MarquetViewProps> implements Holder {
	/** The names of the keys that the view reports, by code. */
	static readonly KeyCodes: Readonly<Record<number, string>> = {
		8: 'Backspace',
		9: 'Tab',
		13: 'Enter',
		27: 'Escape',
		37: 'ArrowLeft',
		38: 'ArrowUp',
		39: 'ArrowRight',
		40: 'ArrowDown',
		46: 'Delete',
	};

	private readonly view = createRef<NativeView>();

	get writer() {
		return this.props.writer;
	}

	get textNumber() {
		return this.props.text.number;
	}

	focus(): void {
		if (this.view.current && ask(this)) Commands.focus(this.view.current);
	}

	blur(): void {
		const isInLine = dismiss(this);
		if (this.view.current && (isInLine || !areEventsLate)) Commands.blur(this.view.current);
	}

	readonly isFocused = (): boolean => hasKeyboard(this);

	/** Sets the colour of the text that is typed next at a collapsed caret. */
	onMarkFormatting(color: string): void {
		if (this.view.current) Commands.markFormatting(this.view.current, color);
	}

	onRemoveMarkFormatting(): void {
		if (this.view.current) Commands.removeMarkFormatting(this.view.current);
	}

	override componentWillUnmount(): void {
		leave(this, this.view.current, this.handlers);
	}

	private readonly handlers = {
		onFocus: hearOnceDrawn((event: MarquetFocusEvent) => {
			const isGone = !this.view.current && !isAwaited(this);
			gain(this, isGone ? undefined : () => this.props.onFocus?.(event));
			// React has already removed this view, but until the phone has done so too, the user types in it.
			if (isGone) leave(this, event.target, this.handlers);
		}),
		onBlur: hearOnceDrawn((event: MarquetBlurEvent) => {
			lose(this);
			this.props.onBlur?.(withName(event));
		}),
		// A tap on the text is no press of what is around it. The phone gives the text the keyboard, and its
		// focus selects the block. If the press did so too, the editor would move the keyboard and the caret
		// once more, after the user has.
		onStartShouldSetResponder: () => true,
		onResponderRelease: hearOnceDrawn(() => this.props.onTap?.()),
		onChange: hearText((event: MarquetChangeEvent) => this.props.onChange?.(withName(event))),
		onPaste: hearPress((event: NativeSyntheticEvent<Clipboard>) => {
			const { pastedText, pastedHtml, files } = event.nativeEvent;
			const all = {
				pastedText: pastedText ?? '',
				pastedHtml: pastedHtml ?? '',
				files: files ?? [],
			};
			this.props.onPaste?.(withData(event, all));
		}),
		onSelectionChange: hearText((event: MarquetSelectionEvent) => {
			const { selectionStart, selectionEnd, text } = event.nativeEvent;
			this.props.onSelectionChange?.(selectionStart, selectionEnd, text, withName(event));
		}),
		onKeyDown: hearPress((event: NativeSyntheticEvent<MarquetKeyEvent['nativeEvent']>) => {
			const { keyCode, shiftKey } = event.nativeEvent;
			const key = MarquetView.KeyCodes[keyCode];
			this.props.onKeyDown?.(Object.assign(withName(event), { keyCode, shiftKey, key }));
		}),
		onContentSizeChange: ({
			nativeEvent,
		}: NativeSyntheticEvent<{ contentSize: MarquetSize } | MarquetSize>) =>
			this.props.onContentSizeChange?.(
				'contentSize' in nativeEvent ? nativeEvent.contentSize : nativeEvent,
			),
	};

	override render() {
		const { text } = this.props;
		return (
			<NativeMarquet
				{...withStyleApart(this.props)}
				// If `text` contains a null, the generated code drops all of `text`.
				text={{ ...text, selection: text.selection ?? undefined }}
				ref={this.view}
				{...this.handlers}
			/>
		);
	}
}
