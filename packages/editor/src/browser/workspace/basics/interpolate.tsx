import { type ReactNode, createElement } from 'react';

/** Converts a translated text to React nodes, with an element for each `strong` and `span` tag. */
export const interpolate = (text: string): ReactNode[] =>
	text.split(/(<(?:strong|span)>.*?<\/(?:strong|span)>)/).map((part, key) => {
		const [, tag, content] = /^<(strong|span)>(.*)<\/\1>$/.exec(part) ?? [];
		return tag ? createElement(tag, { key }, content) : part;
	});
