import { type ReactNode, createElement } from 'react';

/** A translated text in which what stands in `strong` and `span` tags is such an element. */
export const interpolate = (text: string): ReactNode[] =>
	text.split(/(<(?:strong|span)>.*?<\/(?:strong|span)>)/).map((part, key) => {
		const [, tag, content] = /^<(strong|span)>(.*)<\/\1>$/.exec(part) ?? [];
		return tag ? createElement(tag, { key }, content) : part;
	});
