import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';

/** Unmounts the children of the `OneAtATime` that is shown now. */
let dismiss: (() => void) | undefined;
/** Shows the children of the `OneAtATime` that waits for the current one to unmount. */
let admit: (() => void) | undefined;

/**
 * Unmounts the children of any other `OneAtATime`, then shows its own. A host may mount the next post before
 * it unmounts the previous one. Two editors at once would share the stores, and both would answer the host.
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

	// `makeRoom` runs in an effect's cleanup, after the children have unmounted: they report the last typed
	// text while they unmount.
	useEffect(() => (stage === 'shown' ? makeRoom : undefined), [stage]);

	return stage === 'shown' && children;
}

function makeRoom(): void {
	const next = admit;
	dismiss = admit = undefined;
	next?.();
}
