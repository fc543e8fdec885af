import type { FormatEditProps } from '@veltrane/block-editor';
import { useEvent } from '@veltrane/compose';
import type { MarquetView } from '@veltrane/host/marquet';
import { type RichTextValue, repeatEdit } from '@veltrane/rich-text';
import { useEffect, useRef, useState } from 'react';

interface SheetOptions extends Pick<FormatEditProps, 'value' | 'onChange' | 'contentRef'> {
	/** Called when the sheet has closed, so that the caller stops rendering it. */
	onEnd: () => void;
}

/**
 * Edits a text in a sheet. The sheet is given the text as it was when the sheet was opened, together with
 * what others have written there since. When the sheet has closed, the text's view gets back the keyboard,
 * which a field of the sheet may have taken.
 *
 * Every text on the screen has formats, but hardly any gets a sheet. So the component that calls this hook
 * should only be rendered once the sheet is wanted.
 */
export function useSheet({ value, onChange, contentRef, onEnd }: SheetOptions) {
	const [text, setText] = useState<RichTextValue>(() => ({ ...value }));
	const [isVisible, setIsVisible] = useState(true);
	/** The text with the changes of the sheet and those of others. */
	const latest = useRef(text);
	useEffect(() => {
		const was = latest.current;
		latest.current = { ...value };
		setText(repeatEdit(text, was, latest.current));
	}, [text, value]);
	const end = useEvent(() => {
		onEnd();
		(contentRef as MarquetView | null)?.focus();
	});
	return {
		text,
		sheetProps: {
			isVisible,
			onChange: useEvent((next: RichTextValue, isPassing?: boolean) => {
				latest.current = next;
				onChange(next, isPassing);
			}),
			onClose: useEvent(() => setIsVisible(false)),
			onDismiss: end,
		},
	};
}
