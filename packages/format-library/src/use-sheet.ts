import { useEvent } from '@veltrane/compose';
import { useState } from 'react';

/** A sheet that is opened on something, which is kept until the sheet has gone. Costs nothing before. */
export function useSheet<Subject>() {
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
			onDismiss: useEvent(() => setSubject(undefined)),
		},
	};
}
