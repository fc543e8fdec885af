import { hasFilter } from '@veltrane/hooks';
import { escapeAttribute } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';

import { isComplete } from '../attributes/undeclared';
import { orDefault, toRichText } from '../attributes/value-types';
import { getSaveContent } from '../serialize/save';
import type { AttributeGap, BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';
import type { AttributeReader } from './attribute-reader';
import type { KnownBlock, Likeness } from './known-block';
import { isSoundText } from './sound-text';

/*
 * Each picture has its own address, words for it and caption, and each cover its focal point, colour and
 * height, but a post has few forms of markup round these. A form is saved once, with gaps. What is left
 * for each block is to see that its markup fits, and to take from the gaps what stands there.
 */

interface Form extends Likeness {
	/** Markup, and the names of the attributes that fill its gaps, in turns. */
	pieces: readonly string[];
	/** Of the block that it was made for. */
	attributes: BlockAttributeValues;
	/** Those of them that fill gaps from the comment. Not every look of a block writes all of them. */
	ownOfComment: readonly string[];
}

type GapSchema = BlockAttributeSchema & { gap: AttributeGap };

/** Blocks that are all different, as photos of many sizes, aren't worth a form for each. */
const MOST_FORMS = 8;

/** What is not saved as it is, in an element's attribute or in its style, or not read as it is. */
const ALTERED = /[<>"\r\0\u00a0]/;

/** References to other characters than the one that addresses are full of. */
const ODD_REFERENCE = /&(?!amp;)/;

const isPlain = (text: string) => text !== '' && text === text.trim() && !ALTERED.test(text);

/** A caption without any letter may count as none. */
const LETTER = /(?:^|>)[^<\s]/;

/** Of all that has to be escaped, what fills a gap holds ampersands alone. */
function write({ gap }: GapSchema, value: unknown): string {
	const text = gap.write ? gap.write(value as never) : String(value);
	return text.includes('&') ? escapeAttribute(text) : text;
}

function fillsGap(schema: GapSchema, value: unknown): boolean {
	if (value instanceof RichTextData) return readGap(schema, String(value)) !== undefined;
	const isSaved = Boolean(value) && value !== schema.gap.unsaved;
	const isOwn = isSaved && orDefault(value, schema) === value;
	return isOwn && (typeof value !== 'string' || isPlain(value));
}

/** The attribute whose text stands in the markup; nothing where only a document can tell. */
function readGap(schema: GapSchema, text: string): string | RichTextData | undefined {
	if (schema.type !== 'rich-text') return readAttribute(text);
	if (!LETTER.test(text) || !isSoundText(text)) return undefined;
	const preserveWhiteSpace = schema.__unstablePreserveWhiteSpace;
	return RichTextData.fromHTMLElement({ innerHTML: text }, { preserveWhiteSpace });
}

function readAttribute(text: string): string | undefined {
	if (!text.includes('&')) return isPlain(text) ? text : undefined;
	if (ODD_REFERENCE.test(text)) return undefined;
	const value = text.replaceAll('&amp;', '&');
	// What looks like a reference once it was read is saved in another way.
	return isPlain(value) && escapeAttribute(value) === text ? value : undefined;
}

/** Reads the blocks of one type whose attributes leave gaps. It is made anew for each post. */
export class FormReader {
	/** By what the comment says, but for what fills gaps. */
	private readonly forms = new Map<string, Form[]>();
	/** Forms made, less the blocks read by them: where it grows, forms don't pay, and no more are made. */
	private idleForms = 0;

	private constructor(
		private readonly type: BlockType,
		private readonly gaps: ReadonlyMap<string, GapSchema>,
		private readonly readOwn: AttributeReader,
	) {}

	/** Nothing for a type without gaps. */
	static create(type: BlockType, readOwn: AttributeReader): FormReader | undefined {
		const gaps = Object.entries(type.attributes).filter(([, { gap }]) => gap);
		return gaps.length > 0 && !hasFilter('blocks.getBlockAttributes')
			? new FormReader(type, new Map(gaps as [string, GapSchema][]), readOwn)
			: undefined;
	}

	read(html: string, comment: BlockAttributeValues): KnownBlock {
		const look = this.lookOf(comment);
		const known = this.forms.get(look);
		const forms = known ?? [];
		if (!known) this.forms.set(look, forms);
		for (const form of forms) {
			const filled = this.fill(form, html, comment);
			if (filled) {
				this.idleForms--;
				return { attributes: filled, isAsSaved: true, likeness: form };
			}
		}
		const attributes = this.readOwn(html, comment);
		const isWorthForm = (known ? forms.length : this.idleForms) < MOST_FORMS;
		const form = isWorthForm ? this.createForm(attributes, html, comment, look) : undefined;
		if (form) {
			forms.push(form);
			this.idleForms++;
		}
		return {
			attributes,
			isAsSaved: Boolean(form && this.fill(form, html, comment)),
			likeness: form ?? { isComplete: isComplete(comment, attributes, this.type) },
		};
	}

	private lookOf(comment: BlockAttributeValues): string {
		let look = '';
		for (const key in comment) {
			const value: unknown = comment[key];
			const schema = this.gaps.get(key);
			if (schema && !schema.source && fillsGap(schema, value)) look += `${key}\0`;
			else look += `${key}:${JSON.stringify(value)}\0`;
		}
		return look;
	}

	/** The attributes of a block with this markup, if it has this form. */
	private fill(
		{ pieces, attributes, ownOfComment }: Form,
		html: string,
		comment: BlockAttributeValues,
	): BlockAttributeValues | undefined {
		if (!html.startsWith(pieces[0]!)) return undefined;
		const filled = { ...attributes };
		for (const key of ownOfComment) filled[key] = comment[key];
		let at = pieces[0]!.length;
		for (let index = 1; index < pieces.length; index += 2) {
			const key = pieces[index]!;
			const next = pieces[index + 1]!;
			const schema = this.gaps.get(key)!;
			if (schema.source) {
				const end = html.indexOf(next, at);
				const value = end > at ? readGap(schema, html.slice(at, end)) : undefined;
				if (value === undefined) return undefined;
				filled[key] = value;
				at = end;
			} else {
				const text = write(schema, comment[key]);
				if (!html.startsWith(text, at)) return undefined;
				at += text.length;
				if (!html.startsWith(next, at)) return undefined;
			}
			at += next.length;
		}
		return at === html.length ? filled : undefined;
	}

	private createForm(
		attributes: BlockAttributeValues,
		html: string,
		comment: BlockAttributeValues,
		look: string,
	): Form | undefined {
		const samples = { ...attributes };
		const sampleComment = { ...comment };
		const texts = new Map<string, string>();
		const ownOfComment: string[] = [];
		for (const [key, schema] of this.gaps) {
			const { source, gap } = schema;
			const value: unknown = source ? attributes[key] : comment[key];
			if (!fillsGap(schema, value)) {
				// It would be a form for this one block.
				if (source && String(value ?? '') !== '') return undefined;
				continue;
			}
			const text = write(schema, gap.sample);
			// In another attribute it would pass for a gap.
			if (look.includes(text) || html.includes(text)) return undefined;
			texts.set(key, text);
			samples[key] = schema.type === 'rich-text' ? toRichText(text, schema) : gap.sample;
			if (source) continue;
			sampleComment[key] = gap.sample;
			ownOfComment.push(key);
		}
		try {
			let saved = getSaveContent(this.type, samples);
			// What stands in the gaps has to be what a document would find there, and nowhere else.
			const read = this.readOwn(saved, sampleComment);
			if (saved.includes('\0') || JSON.stringify(read) !== JSON.stringify(samples))
				return undefined;
			for (const [key, text] of texts) {
				if (this.gaps.get(key)!.source && saved.split(text).length !== 2) return undefined;
				saved = saved.replaceAll(text, `\0${key}\0`);
			}
			return {
				pieces: saved.split('\0'),
				attributes,
				isComplete: isComplete(comment, attributes, this.type),
				ownOfComment,
			};
		} catch {
			// Validation will tell what went wrong.
			return undefined;
		}
	}
}
