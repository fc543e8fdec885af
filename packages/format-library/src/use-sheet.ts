import type { FormatEditProps } from '@veltrane/block-editor';
import { useEvent } from '@veltrane/compose';
import type { MarquetView } from '@veltrane/host/marquet';
import { type RichTextValue, repeatEdit } from '@veltrane/rich-text';
import { useEffect, useRef, useState } from 'react';

type Field = Pick<FormatEditProps, 'value' | 'onChange' | 'contentRef'>;

/**
 * Opens a sheet that edits a text. The sheet is given the text as it was when it was opened, together with
 * what others have written there since. This text is kept until the sheet has closed. The text's view then
 * gets back the keyboard, which a field of the sheet may have taken. Until the sheet is opened there is no
 * text, and the caller renders no sheet.
 */
export function useSheet({ value, onChange, contentRef }: Field) {
	const [text, setText] = useState<RichTextValue>();
	const [isVisible, setIsVisible] = useState(false);
	/** The text with the changes of the sheet and those of others. */
	const latest = useRef(value);
	useEffect(() => {
		if (!text) return;
		const was = latest.current;
		latest.current = { ...value };
		setText(repeatEdit(text, was, latest.current));
	}, [text, value]);
	const end = useEvent(() => {
		setText(undefined);
		(contentRef as MarquetView | null)?.focus();
	});
	return {
		text,
		open() {
			latest.current = { ...value };
			setText(latest.current);
			setIsVisible(true);
		},
		sheetProps: {
			isVisible,
			onChange: useEvent((next: RichTextValue, isPassing?: boolean) => {
				latest.current = next;
				onChange(next, isPassing);
			}),
			onClose: useEvent(() => {
				setIsVisible(false);
				// In a browser, the letter after the key that closes the sheet may follow at once, and is meant for
				// the text. After a click, the sheet takes its time, as a second click must not reach the page.
				if (globalThis.event?.type.startsWith('key')) end();
			}),
			onDismiss: end,
		},
	};
}
