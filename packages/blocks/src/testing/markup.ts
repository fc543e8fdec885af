/** A block as a post holds it. */
export function block(name: string, html: string, attributes?: object): string {
	const comment = attributes ? `${name} ${JSON.stringify(attributes)}` : name;
	return `<!-- vt:${comment} -->\n${html}\n<!-- /vt:${name} -->`;
}

export const postOf = (...blocks: string[]): string => blocks.join('\n\n');

/** A group around other blocks. */
export const group = (html: string): string =>
	block('group', `<div class="vt-block-group">${html}</div>`);

/** A post with a paragraph for each text. */
export const paragraphs = (...texts: string[]): string =>
	postOf(...texts.map((text) => block('paragraph', `<p>${text}</p>`)));
