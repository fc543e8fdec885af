import { GlobalStylesContext } from '@veltrane/block-editor/browser';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { useGlobalStylesContext } from './use-global-styles-context';

/** Offers the site's look to the views inside, which are shown once it is known. */
export function GlobalStylesProvider({ children }: { children?: ReactNode }): ReactNode {
	const styles = useGlobalStylesContext();
	const hasAnswer = useSelect(
		(select) =>
			select(coreStore).hasFinishedResolution('__experimentalGetCurrentThemeBaseGlobalStyles'),
		[],
	);
	// Somebody has a text to write, also where the site fails to tell of its theme.
	if (hasAnswer && !styles.base) return children;
	return styles.isReady && <GlobalStylesContext value={styles}>{children}</GlobalStylesContext>;
}
