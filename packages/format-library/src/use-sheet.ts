import { useEvent } from '@veltrane/compose';
import type { MarquetView } from '@veltrane/host/marquet';
import { useState } from 'react';

/**
 * Opens a sheet on a subject, such as a link in a text. The subject is kept until the sheet has closed. The
 * text's view then gets back the keyboard, which a field of the sheet may have taken. Until the sheet is
 * opened there is no subject, and the caller renders no sheet.
 */
export function useSheet<Subject>(view: unknown) {
	const [subject, setSubject] = useState<Subject>();
	const [isVisible, setIsVisible] = useState(false);
	const end = useEvent(() => {
		setSubject(undefined);
		(view as MarquetView | null)?.focus();
	});
	return {
		subject,
		open(next: Subject) {
			setSubject(next);
			setIsVisible(true);
		},
		sheetProps: {
			isVisible,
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
