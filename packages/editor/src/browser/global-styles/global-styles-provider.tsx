import { DEFAULT_GLOBAL_STYLES_CONTEXT, GlobalStylesContext } from '@veltrane/block-editor/browser';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useState } from 'react';
import { useGlobalStylesContext } from './use-global-styles-context';

/** Offers the site's look to the views inside, which are shown once it is known, or known to be missing. */
export function GlobalStylesProvider({ children }: { children?: ReactNode }): ReactNode {
	const styles = useGlobalStylesContext();
	const hasAnswer = useSelect(
		(select) =>
			select(coreStore).hasFinishedResolution('__experimentalGetCurrentThemeBaseGlobalStyles'),
		[],
	);
	// Whoever writes inside goes on, also while the site is asked again.
	const [isShown, setIsShown] = useState(false);
	if (!isShown && (styles.isReady || (hasAnswer && !styles.base))) setIsShown(true);
	return (
		isShown && (
			<GlobalStylesContext value={styles.base ? styles : DEFAULT_GLOBAL_STYLES_CONTEXT}>
				{children}
			</GlobalStylesContext>
		)
	);
}
