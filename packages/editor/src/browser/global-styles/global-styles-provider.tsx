import { GlobalStylesContext } from '@veltrane/block-editor/browser';
import type { ReactNode } from 'react';
import { useGlobalStylesContext } from './use-global-styles-context';

/** Offers the site's look to the views inside, which are shown once it is known. */
export function GlobalStylesProvider({ children }: { children?: ReactNode }): ReactNode {
	const styles = useGlobalStylesContext();
	return styles.isReady && <GlobalStylesContext value={styles}>{children}</GlobalStylesContext>;
}
