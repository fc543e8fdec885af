import type { HTMLAttributes } from 'react';

export interface RawHTMLProps extends Omit<HTMLAttributes<HTMLElement>, 'children'> {
	children?: string | readonly string[] | null;
}

/** The HTML among the children of `RawHTML`, as one text. */
export function joinRawHTML(children: RawHTMLProps['children']): string {
	return typeof children === 'string' ? children : (children ?? []).join('');
}

/**
 * Markup that is emitted unchanged. In saved markup it has no wrapper, unless it is given
 * attributes of its own; drawn in a browser it always needs one.
 */
export function RawHTML({ children, ...attributes }: RawHTMLProps) {
	return <div {...attributes} dangerouslySetInnerHTML={{ __html: joinRawHTML(children) }} />;
}
