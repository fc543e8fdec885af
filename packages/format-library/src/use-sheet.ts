import { useEvent } from '@veltrane/compose';
import type { MarquetView } from '@veltrane/host/marquet';
import { useState } from 'react';

/**
 * A sheet that is opened on something in a text, which is kept until the sheet has gone. Then the text's view
 * has the keyboard again: a field of the sheet may have taken it. Costs nothing before.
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
