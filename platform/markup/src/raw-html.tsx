import type { HTMLAttributes } from 'react';

/** HTML as a string, or rich text, which can return its HTML. */
type Markup = string | { toHTMLString(): string };

export interface RawHTMLProps extends Omit<HTMLAttributes<HTMLElement>, 'children'> {
	children?: Markup | readonly string[] | null;
}

/** Returns the HTML from the children of `RawHTML` as one string. */
export function joinRawHTML(children: RawHTMLProps['children']): string {
	if (!children) return '';
	if (typeof children === 'string') return children;
	return 'toHTMLString' in children ? children.toHTMLString() : children.join('');
}

/**
 * Markup that is written unchanged. In saved posts it has no element around it, unless it has attributes of
 * its own. In a browser's page it always needs one.
 */
export function RawHTML({ children, ...attributes }: RawHTMLProps) {
	return <div {...attributes} dangerouslySetInnerHTML={{ __html: joinRawHTML(children) }} />;
}
