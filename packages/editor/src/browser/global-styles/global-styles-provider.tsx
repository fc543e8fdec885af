import { GlobalStylesContext } from '@veltrane/block-editor/browser';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useContext, useState } from 'react';
import { useGlobalStylesContext } from './use-global-styles-context';

/** Offers the site's look to the views inside, which are shown once it is known. */
export function GlobalStylesProvider({ children }: { children?: ReactNode }): ReactNode {
	const styles = useGlobalStylesContext();
	const around = useContext(GlobalStylesContext);
	const hasAnswer = useSelect(
		(select) =>
			select(coreStore).hasFinishedResolution('__experimentalGetCurrentThemeBaseGlobalStyles'),
		[],
	);
	// Somebody has a text to write, also where the site fails to tell of its theme.
	const isKnown = styles.base ? styles.isReady : hasAnswer;
	// They go on in it while the site is asked again.
	const [isShown, setIsShown] = useState(false);
	if (isKnown && !isShown) setIsShown(true);
	return (
		isShown && (
			<GlobalStylesContext value={styles.base ? styles : around}>{children}</GlobalStylesContext>
		)
	);
}
