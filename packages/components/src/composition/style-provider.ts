import type { ReactNode } from 'react';

interface StyleProviderProps {
	/**
	 * The document that the children are rendered into. A phone's views have no document and bring their own
	 * styles.
	 */
	document?: unknown;
	children?: ReactNode;
}

/** Renders its children with the styles of a document. */
export const StyleProvider = ({ children }: StyleProviderProps) => children;
