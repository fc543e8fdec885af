import type { HTMLAttributes } from 'react';

/** HTML as text, or rich text, which knows its own. */
type Markup = string | { toHTMLString(): string };

export interface RawHTMLProps extends Omit<HTMLAttributes<HTMLElement>, 'children'> {
	children?: Markup | readonly string[] | null;
}

/** The HTML among the children of `RawHTML`, as one text. */
export function joinRawHTML(children: RawHTMLProps['children']): string {
	if (!children) return '';
	if (typeof children === 'string') return children;
	return 'toHTMLString' in children ? children.toHTMLString() : children.join('');
}

/**
 * Markup that is emitted unchanged. In saved markup it has no wrapper, unless it is given
 * attributes of its own; drawn in a browser it always needs one.
 */
export function RawHTML({ children, ...attributes }: RawHTMLProps) {
	return <div {...attributes} dangerouslySetInnerHTML={{ __html: joinRawHTML(children) }} />;
}
