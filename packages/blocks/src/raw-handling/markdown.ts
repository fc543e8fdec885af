import { Marked } from 'marked';

const marked = new Marked({ gfm: true, breaks: true, async: false });

/** What people type in plain text to format it, as HTML. */
export function convertMarkdown(text: string): string {
	const prepared = text
		.replace(/(^|\n)\u2022( +)/g, '$1*$2')
		.replace(/((?:^|\n)```)([^\n`]+)(```(?:$|\n))/, '$1\n$2\n$3');
	const html = marked.parse(prepared) as string;
	return html.replace(/\n<\/code><\/pre>/g, '</code></pre>').trimEnd();
}
