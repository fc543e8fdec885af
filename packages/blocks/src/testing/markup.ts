/** Returns the text of a block as it stands in a post. */
export function block(name: string, html: string, attributes?: object): string {
	const comment = attributes ? `${name} ${JSON.stringify(attributes)}` : name;
	return `<!-- vt:${comment} -->\n${html}\n<!-- /vt:${name} -->`;
}

export const postOf = (...blocks: string[]): string => blocks.join('\n\n');

/** Returns the text of a group with this content. */
export const group = (html: string): string =>
	block('group', `<div class="vt-block-group">${html}</div>`);

/** Returns the text of a post with one paragraph for each of the texts. */
export const paragraphs = (...texts: string[]): string =>
	postOf(...texts.map((text) => block('paragraph', `<p>${text}</p>`)));
