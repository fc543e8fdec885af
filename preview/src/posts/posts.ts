/*
 * Holds the posts that the preview can open and finds them by name. Small helpers write the block
 * markup, and they nest by putting the result of one into the HTML of another, as the quotes do
 * with `paragraph`. The fixed posts are put together once on loading, while the long ones are made
 * anew at each call of `findPost`.
 */
import { builtInMedia } from '../host/site/media';
import { damaged } from './damaged';
import { everyBlock } from './every-block';

export interface Post {
	title: string;
	html: string;
}

/**
 * Settings follow the name after one space, as in `vt:image {"id":1}`; without them the name
 * stands alone. The HTML is inserted as it is, so callers pass finished markup.
 */
const block = (name: string, html: string, attributes?: object) =>
	`<!-- vt:${name}${attributes ? ` ${JSON.stringify(attributes)}` : ''} -->\n${html}\n<!-- /vt:${name} -->`;

const paragraph = (html: string) => block('paragraph', `<p>${html}</p>`);
const heading = (text: string) => block('heading', `<h2 class="vt-block-heading">${text}</h2>`);

/**
 * Throws for an id that the built-in media lack, and for the posts below that happens on loading.
 * An empty caption leaves out the whole `figcaption`.
 */
function image(id: number): string {
	const { url, alt, caption } = builtInMedia.find((media) => media.id === id)!;
	const captionHtml = caption
		? `<figcaption class="vt-element-caption">${caption}</figcaption>`
		: '';
	return block(
		'image',
		`<figure class="vt-block-image size-large"><img src="${url}" alt="${alt}" class="vt-image-${id}"/>${captionHtml}</figure>`,
		{ id, sizeSlug: 'large', linkDestination: 'none' },
	);
}

/**
 * Each item becomes a block of its own inside the list, with a blank line between neighbours.
 */
const list = (...items: string[]) =>
	block(
		'list',
		`<ul class="vt-block-list">${items.map((item) => block('list-item', `<li>${item}</li>`)).join('\n\n')}</ul>`,
	);

/**
 * A name of the form "long" or "long-5000" is never looked up here, because `findPost` handles it
 * first.
 */
const posts: Record<string, Post> = {
	welcome: {
		title: 'A morning by the sea',
		html: [
			paragraph(
				'The boats are <strong>still</strong>, the <em>gulls</em> are not. We left the house with a flask of tea and a map that <a href="https://tessaro.example/about">somebody drew by hand</a>.',
			),
			image(1),
			heading('What to take along'),
			list('Something warm', 'Something to write with', 'An hour more than you think'),
			paragraph('The path begins behind the old quay. Follow it until the lighthouse looks small.'),
			block(
				'quote',
				`<blockquote class="vt-block-quote">${paragraph('The sea is never the same twice.')}<cite>A fisherman</cite></blockquote>`,
			),
			paragraph('By noon the harbour is awake, and we are back for bread and lemons.'),
			image(4),
		].join('\n\n'),
	},
	'every-block': { title: 'Every block', html: everyBlock },
	damaged: { title: 'Damaged and unknown', html: damaged },
	'right-to-left': {
		title: 'صباح على البحر',
		html: [
			paragraph(
				'القوارب <strong>ساكنة</strong>، أما <em>النوارس</em> فلا. خرجنا في الساعة 6:30 ومعنا <a href="https://tessaro.example/about">خريطة مرسومة باليد</a>.',
			),
			heading('ماذا نأخذ معنا؟'),
			list('شيئًا دافئًا', 'قلمًا ودفترًا', 'جهاز GPS للاحتياط'),
			block(
				'quote',
				`<blockquote class="vt-block-quote">${paragraph('البحر لا يتكرر مرتين.')}<cite>صيّاد</cite></blockquote>`,
			),
			image(2),
			paragraph('عند الظهر يستيقظ الميناء، فنعود من أجل الخبز والليمون.'),
		].join('\n\n'),
	},
	empty: { title: '', html: '' },
};

/**
 * Has no characters that HTML must escape, because `findPost` puts it into paragraphs unchanged.
 */
const PLAIN_TEXT =
	'The tide comes in, and the tide goes out again. Between the two there is time to walk to the rocks and back, to count the boats that are still out, and to put the kettle on. Nobody here looks at a clock for that; the water is never late, and it has never yet asked where we have been.';

/** Returns the texts of a post with this many paragraphs. */
export const plainTexts = (count: number): string[] =>
	Array.from({ length: count }, (_, index) => `Paragraph ${index + 1}. ${PLAIN_TEXT}`);

/**
 * Returns the built-in post with this name. "long" has 1,000 paragraphs, and a number after it, as in
 * "long-5000", sets another length.
 */
export function findPost(name: string): Post | undefined {
	// The anchors make the whole name count, so "long-" is looked up among the fixed posts.
	// "long-0" gives the title "0 paragraphs" and empty HTML.
	const long = /^long(?:-(?<count>\d+))?$/.exec(name);
	if (!long) return posts[name];
	const count = Number(long.groups?.count ?? 1000);
	const texts = plainTexts(count);
	return { title: `${count} paragraphs`, html: texts.map(paragraph).join('\n\n') };
}
