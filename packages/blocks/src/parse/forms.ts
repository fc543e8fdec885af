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
 * Each picture has its own address, alternative text and caption, and each cover its own focal point, colour
 * and height. But the markup around these values has only few forms in a post. A form is saved once, with
 * gaps for the values. For each further block, it is enough to check that its markup fits the form, and to
 * read the values from the gaps.
 */

interface Form extends Likeness {
	/** Markup and the names of the attributes that fill its gaps, alternately. */
	pieces: readonly string[];
	/** The attributes of the block for which the form was made. */
	attributes: BlockAttributeValues;
	/**
	 * The attributes with gaps whose values each block has in its comment. The markup of some forms doesn't
	 * contain all of them.
	 */
	ownOfComment: readonly string[];
}

type GapSchema = BlockAttributeSchema & { gap: AttributeGap };

/**
 * How many forms are made for blocks with the same settings in their comment. For blocks that are all
 * different, such as photos of many sizes, making a form for each would take more time than it saves.
 */
const MOST_FORMS = 8;

/**
 * Matches characters that change when a value is saved in an attribute or style, or when it is read from
 * there.
 */
const ALTERED = /[<>"\r\0\u00a0]/;

/** Matches character references other than "&amp;", which is common in addresses. */
const ODD_REFERENCE = /&(?!amp;)/;

const isPlain = (text: string) => text !== '' && text === text.trim() && !ALTERED.test(text);

/** Matches a caption with visible text. A caption without visible text may count as empty. */
const LETTER = /(?:^|>)[^<\s]/;

/**
 * Returns the text that is saved for the value. The ampersand is the only character to be escaped that a
 * value in a gap can contain.
 */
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

/** Returns the attribute's value for its text in the markup, or undefined if only a parsed document can tell. */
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
	// If the decoded value looks like a character reference itself, it is saved in another way. Only a parsed
	// document gives the right value then.
	return isPlain(value) && escapeAttribute(value) === text ? value : undefined;
}

/**
 * Reads the blocks of one type by comparing their markup with forms, which have gaps for the values of
 * attributes. Each post gets a new reader.
 */
export class FormReader {
	/** The forms by the content of the block's comment, without the values that fill gaps. */
	private readonly forms = new Map<string, Form[]>();
	/**
	 * The number of forms, minus the number of blocks that were read by them. From `MOST_FORMS` on, forms
	 * take more time than they save. Blocks with new settings in their comment then get no form.
	 */
	private idleForms = 0;

	private constructor(
		private readonly type: BlockType,
		private readonly gaps: ReadonlyMap<string, GapSchema>,
		private readonly readOwn: AttributeReader,
	) {}

	/**
	 * Returns undefined if no attribute of the type has a `gap`, or if plug-ins filter the attributes of
	 * blocks.
	 */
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

	/** Returns the attributes of a block with this markup, or undefined if the markup doesn't have this form. */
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
				// The value would become a part of the form, which would then fit this one block only.
				if (source && String(value ?? '') !== '') return undefined;
				continue;
			}
			const text = write(schema, gap.sample);
			// The sample's text occurs in this block already, where it would be mistaken for a gap.
			if (look.includes(text) || html.includes(text)) return undefined;
			texts.set(key, text);
			samples[key] = schema.type === 'rich-text' ? toRichText(text, schema) : gap.sample;
			if (source) continue;
			sampleComment[key] = gap.sample;
			ownOfComment.push(key);
		}
		try {
			let saved = getSaveContent(this.type, samples);
			// Reading the saved markup has to return the sample values, and each sample must occur only once
			// in it.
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
			// The block can't be saved. Its validation will meet the same error, and report it.
			return undefined;
		}
	}
}
