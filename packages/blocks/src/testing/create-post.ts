/*
 * Turns a seed into the text of a post. `createPost` asks one `PostWriter` for blocks until its
 * count runs out, and joins them with blank lines. Each kind of block builds its HTML first and
 * hands it to `block`, which adds the comments and counts the block. All draws come from one
 * shared random source, so adding, dropping or reordering a draw changes what follows it for a
 * given seed.
 */
import { createRandom, type Random } from './random';

/**
 * No word has a quote, `<` or `&`, so they can stand unescaped in HTML, in an `alt` and in JSON.
 * The space at the end of the first part keeps "wind" and "weather" apart.
 */
const WORDS =
	'the harbour lay quiet while boats came home with silver fish and tired crews who told long stories of wind ' +
	'weather lost nets a lighthouse keeper that never slept café naïve ältere 海 and bread baked before dawn';
const VOCABULARY = WORDS.split(' ');
const INLINE = ['strong', 'em', 'code', 's'] as const;

export interface PostOptions {
	seed: number;
	/** How many blocks the post holds, inner blocks included. */
	blocks?: number;
	/**
	 * Whether the post also has groups, classic text and blocks of unregistered types, besides paragraphs,
	 * headings, lists and images.
	 */
	unusual?: boolean;
}

/**
 * Creates the text of a random post, as the blocks of `registerTestBlocks` save it. The same options always
 * give the same post.
 */
export function createPost({ seed, blocks = 1000, unusual = false }: PostOptions): string {
	const writer = new PostWriter(createRandom(seed), blocks);
	const items: string[] = [];
	// The count can fall below zero: a list begun with 1 left still writes its 2 to 5 items and
	// itself, which ends at -2 to -5.
	while (writer.left > 0) {
		// Without `unusual`, `chance` isn't called and uses up no number, so the two settings draw
		// differently from the first block on.
		items.push(unusual && writer.random.chance(0.2) ? writer.unusual() : writer.usual());
	}
	return items.join('\n\n');
}

class PostWriter {
	constructor(
		readonly random: Random,
		/** How many blocks are still to be written. */
		public left: number,
	) {}

	usual(): string {
		const { random } = this;
		// The limits are running totals: 60% paragraphs, 15% headings, 12% lists and 13% images. A
		// draw of 0.8 gives a list.
		const kind = random();
		if (kind < 0.6) return this.paragraph();
		if (kind < 0.75) return this.heading();
		if (kind < 0.87) return this.list();
		return this.image();
	}

	unusual(): string {
		switch (this.random.below(5)) {
			case 0:
				return this.group();
			case 1:
				// Classic text has no block comment and bypasses `block`, so it doesn't lower
				// `left`.
				return `<p>${this.inline(20)}</p>\n<ul>\n<li>${this.words(3)}</li>\n</ul>`;
			case 2:
				return this.block('spacer', { height: `${this.random.below(90) + 10}px` });
			case 3:
				return this.block(
					'acme/rating',
					{ stars: 4 },
					`<div data-stars="4">${this.words(4)}</div>`,
				);
			default:
				return this.block(
					'paragraph',
					{ metadata: { name: this.words(2) } },
					`<p>${this.words(9)}</p>`,
				);
		}
	}

	private block(name: string, attributes: object | undefined, html = ''): string {
		this.left--;
		const json = attributes ? `${JSON.stringify(attributes)} ` : '';
		if (!html) return `<!-- vt:${name} ${json}/-->`;
		return `<!-- vt:${name} ${json}-->\n${html}\n<!-- /vt:${name} -->`;
	}

	private paragraph(): string {
		const { random } = this;
		const text = this.inline(35 + random.below(50));
		if (random.chance(0.8)) return this.block('paragraph', undefined, `<p>${text}</p>`);
		const align = random.pick(['center', 'right']);
		return this.block('paragraph', { align }, `<p class="has-text-align-${align}">${text}</p>`);
	}

	private heading(): string {
		const level = 2 + this.random.below(3);
		// Level 2 is the default of the heading type, so the comment leaves it out.
		return this.block(
			'heading',
			level === 2 ? undefined : { level },
			`<h${level} class="vt-block-heading">${this.words(4 + this.random.below(5))}</h${level}>`,
		);
	}

	private list(): string {
		const ordered = this.random.chance(0.3);
		const tag = ordered ? 'ol' : 'ul';
		const items: string[] = [];
		for (let count = 2 + this.random.below(4); count > 0; count--) {
			items.push(
				this.block('list-item', undefined, `<li>${this.inline(8 + this.random.below(12))}</li>`),
			);
		}
		return this.block(
			'list',
			ordered ? { ordered } : undefined,
			`<${tag} class="vt-block-list">${items.join('\n\n')}</${tag}>`,
		);
	}

	private image(): string {
		// The image type's `save` derives the class from the `id` attribute, so both must hold the
		// same number.
		const id = 1 + this.random.below(9999);
		const image = `<img src="https://example.org/media/${id}.jpg" alt="${this.words(5)}" class="vt-image-${id}"/>`;
		const caption = this.random.chance(0.6)
			? `<figcaption class="vt-element-caption">${this.inline(9)}</figcaption>`
			: '';
		return this.block(
			'image',
			{ id, sizeSlug: 'large' },
			`<figure class="vt-block-image size-large">${image}${caption}</figure>`,
		);
	}

	private group(): string {
		const inner: string[] = [];
		// Inner blocks come from `usual`, so groups don't nest.
		for (let count = 1 + this.random.below(3); count > 0; count--) inner.push(this.usual());
		return this.block(
			'group',
			{ layout: { type: 'constrained' } },
			`<div class="vt-block-group">${inner.join('\n\n')}</div>`,
		);
	}

	private words(count: number): string {
		const words: string[] = [];
		for (let left = count; left > 0; left--) words.push(this.random.pick(VOCABULARY));
		return words.join(' ');
	}

	/** Returns random words, some of them with an inline format. */
	private inline(count: number): string {
		const { random } = this;
		const pieces: string[] = [];
		for (let left = count; left > 0;) {
			// A run has 1 to 14 words, but no more than are left: with 5 left and a draw of 9, it
			// has 5. So the runs add up to exactly `count`.
			const run = Math.min(left, 1 + random.below(14));
			left -= run;
			const text = this.words(run);
			const kind = random();
			if (kind < 0.6) pieces.push(text);
			else if (kind < 0.8) pieces.push(this.formatted(text));
			else if (kind < 0.9)
				pieces.push(`<a href="https://example.org/?a=1&amp;b=${run}">${text}</a>`);
			else if (kind < 0.95) pieces.push(`${text} &amp; &lt;${run}`);
			else pieces.push(`${text}<br>`);
		}
		return pieces.join(' ');
	}

	private formatted(text: string): string {
		const [outer, inner] = [this.random.pick(INLINE), this.random.pick(INLINE)];
		const isNested = outer !== inner && this.random.chance(0.2);
		const content = isNested ? `<${inner}>${text}</${inner}>` : text;
		return `<${outer}>${content}</${outer}>`;
	}
}
