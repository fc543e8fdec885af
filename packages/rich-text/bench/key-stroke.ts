import { create, registerFormatType, toHTMLString } from '../src/index';

/** What a screen leaves for everything between two pictures, in milliseconds. */
const FRAME = 1000 / 60;

const TAGS = [
	['<strong>', '</strong>'],
	['<em>', '</em>'],
	['<a href="https://example.org/?page=1&amp;view=all" target="_blank">', '</a>'],
	['<mark style="color:#cf2e2e" class="has-inline-color has-vivid-red-color">', '</mark>'],
] as const;

/** A paragraph of 2,000 characters, with a format in each hundred. */
function paragraph(): string {
	let html = '';
	for (let index = 0; index < 20; index++) {
		const [open, close] = TAGS[index % TAGS.length]!;
		html += `Words that nobody marked go on and on here until ${open}something of weight${close} turns up in the middle. `;
	}
	return html;
}

/** What one key stroke costs: the text is read, and written again. */
function keyStroke(): number {
	const html = paragraph();
	const times = Array.from({ length: 1000 }, () => {
		const start = performance.now();
		toHTMLString({ value: create({ html }) });
		return performance.now() - start;
	});
	return times.sort((a, b) => a - b)[times.length / 2]!;
}

export default function benchKeyStroke() {
	const bare = { className: null };
	registerFormatType('core/bold', { ...bare, title: 'Bold', tagName: 'strong' });
	registerFormatType('core/italic', { ...bare, title: 'Italic', tagName: 'em' });
	registerFormatType('core/link', {
		...bare,
		title: 'Link',
		tagName: 'a',
		attributes: { url: 'href', target: 'target' },
	});
	registerFormatType('core/text-color', {
		title: 'Text color',
		tagName: 'mark',
		className: 'has-inline-color',
		attributes: { style: 'style', class: 'class' },
	});
	return [
		{
			label: 'A key stroke in 2,000 characters with 20 formats, against a frame',
			ours: keyStroke(),
			yardstick: FRAME,
			limit: 1 / 20,
		},
	];
}
