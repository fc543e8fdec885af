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
	return {
		subject,
		open(next: Subject) {
			setSubject(next);
			setIsVisible(true);
		},
		sheetProps: {
			isVisible,
			onClose: useEvent(() => setIsVisible(false)),
			onDismiss: useEvent(() => {
				setSubject(undefined);
				(view as MarquetView | null)?.focus();
			}),
		},
	};
}
