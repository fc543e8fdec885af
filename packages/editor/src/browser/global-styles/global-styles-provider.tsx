import { GlobalStylesContext } from '@veltrane/block-editor/browser';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useContext, useState } from 'react';
import { useGlobalStylesContext } from './use-global-styles-context';

/** Provides the site's global styles to its children, which are rendered once the styles are loaded. */
export function GlobalStylesProvider({ children }: { children?: ReactNode }): ReactNode {
	const styles = useGlobalStylesContext();
	const around = useContext(GlobalStylesContext);
	const hasAnswer = useSelect(
		(select) =>
			select(coreStore).hasFinishedResolution('__experimentalGetCurrentThemeBaseGlobalStyles'),
		[],
	);
	// If the theme's styles can't be loaded, the children are rendered without them, so that the user can
	// write.
	const isKnown = styles.base ? styles.isReady : hasAnswer;
	// Once rendered, the children stay mounted while the styles are loaded again, so that the user can
	// continue.
	const [isShown, setIsShown] = useState(false);
	if (isKnown && !isShown) setIsShown(true);
	return (
		isShown && (
			<GlobalStylesContext value={styles.base ? styles : around}>{children}</GlobalStylesContext>
		)
	);
}
