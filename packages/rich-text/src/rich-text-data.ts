import { createBody } from '@veltrane/html';
import { create } from './create';
import type { ReadOptions } from './create';
import { toHTMLString } from './html/to-html-string';
import { getTextContent } from './value';
import type { RichTextValue } from './value';

/**
 * The formatted text in a block's attribute. It never changes, keeps its HTML letter for letter, and creates
 * its value when the value is first read.
 */
export class RichTextData {
	private html = '';
	#preserveWhiteSpace = false;
	#value: RichTextValue | undefined;

	constructor(source?: RichTextValue | RichTextData) {
		if (source instanceof RichTextData) {
			this.html = source.html;
			this.#preserveWhiteSpace = source.#preserveWhiteSpace;
			this.#value = source.#value;
		} else if (source) {
			const { text, formats, replacements } = source;
			this.#value = { text, formats, replacements };
			this.html = toHTMLString({ value: source });
		}
	}

	static empty(): RichTextData {
		return new RichTextData();
	}

	/** Reads HTML from any source. Broken markup is repaired in the way of a browser's document. */
	static fromHTMLString(html: string, options?: ReadOptions): RichTextData {
		return RichTextData.fromHTMLElement(createBody(html), options);
	}

	/**
	 * Takes the element's HTML unchanged. Any object with markup known to be valid can be passed in place of
	 * an element.
	 */
	static fromHTMLElement(
		{ innerHTML }: { readonly innerHTML: string },
		{ preserveWhiteSpace = false }: ReadOptions = {},
	): RichTextData {
		const data = new RichTextData();
		data.html = innerHTML;
		data.#preserveWhiteSpace = preserveWhiteSpace;
		return data;
	}

	private get value(): RichTextValue {
		this.#value ??= create({ html: this.html, preserveWhiteSpace: this.#preserveWhiteSpace });
		return this.#value;
	}

	get text(): RichTextValue['text'] {
		return this.value.text;
	}

	get formats(): RichTextValue['formats'] {
		return this.value.formats;
	}

	get replacements(): RichTextValue['replacements'] {
		return this.value.replacements;
	}

	get length(): number {
		return this.html === '' ? 0 : this.text.length;
	}

	toPlainText(): string {
		return getTextContent(this);
	}

	/** Returns the HTML. With `preserveWhiteSpace`, line breaks are characters, as in a `pre` element. */
	toHTMLString({ preserveWhiteSpace }: ReadOptions = {}): string {
		return preserveWhiteSpace && !this.#preserveWhiteSpace
			? this.html.replace(/<br ?\/?>/g, '\n')
			: this.html;
	}

	toString(): string {
		return this.html;
	}

	valueOf(): string {
		return this.html;
	}

	toJSON(): string {
		return this.html;
	}
}
