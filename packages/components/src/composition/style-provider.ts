import type { ReactNode } from 'react';

interface StyleProviderProps {
	/** The page that the children are drawn into. A phone's views have none: their styles are their own. */
	document?: unknown;
	children?: ReactNode;
}

/** Draws its children in the styles of a page. */
export const StyleProvider = ({ children }: StyleProviderProps) => children;
