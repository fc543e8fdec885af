import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';

/** Takes away the children that are shown now. */
let dismiss: (() => void) | undefined;
/** Shows the children that wait until those have gone. */
let admit: (() => void) | undefined;

/**
 * Shows its children in place of those of any other, and only once these are gone. A host may mount the
 * next post before it takes the last away; the two would share the stores and both answer the host.
 */
export function OneAtATime({ children }: { children: ReactNode }): ReactNode {
	const [stage, setStage] = useState<'waiting' | 'shown' | 'gone'>(dismiss ? 'waiting' : 'shown');

	useLayoutEffect(() => {
		if (stage === 'shown') {
			dismiss = () => setStage('gone');
		} else if (stage === 'waiting' && dismiss) {
			admit = () => setStage('shown');
			dismiss();
		} else if (stage === 'waiting') {
			setStage('shown');
		}
	}, [stage]);

	// Not before the views inside have gone: the last of what was typed into them comes as they go.
	useEffect(() => (stage === 'shown' ? makeRoom : undefined), [stage]);

	return stage === 'shown' && children;
}

function makeRoom(): void {
	const next = admit;
	dismiss = admit = undefined;
	next?.();
}
