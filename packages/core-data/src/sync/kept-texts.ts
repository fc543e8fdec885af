import { wordsIn } from './same-blocks';
import { digest } from './same-hand';
import type { SharedDocument } from './shared-text';
import type { Texts } from './shown-list';

/**
 * A post's texts by field. Each text is given as the names of its sections, under which `KeptTexts` stores
 * them.
 */
export type NamedTexts = Readonly<Record<string, readonly string[]>>;

/** The characters between two paragraphs. */
const BREAK = '\n\n';

/** The average number of paragraphs in a section. */
const SECTION_SIZE = 8;

/**
 * Splits a text into sections. Whether a section ends after a paragraph depends on this paragraph alone. So if
 * somebody changes one section, those further on stay the same.
 */
function toSections(text: string): string[] {
	const sections: string[] = [];
	let isOpen = false;
	for (const paragraph of text.split(BREAK)) {
		sections.push(isOpen ? sections.pop()! + BREAK + paragraph : paragraph);
		isOpen = digest(paragraph) % SECTION_SIZE > 0;
	}
	return sections;
}

const nameSection = (section: string): string => digest(section).toString(36);

/**
 * Returns the names of the sections in which `KeptTexts.keep` stores these texts. Equal texts have the same
 * names.
 */
export const nameTexts = (texts: Texts): NamedTexts =>
	Object.fromEntries(
		Object.entries(texts).map(([field, text]) => [field, toSections(text).map(nameSection)]),
	);

/**
 * Returns how much it counts that one text has an item and another text lacks it. An item is a word, a pair of
 * neighbouring words, which begins with a space, or a paragraph, which begins with a break. Pairs count because
 * texts about different things have many single words in common. They count less than words, as whoever
 * corrects one word changes two pairs.
 */
const weigh = (item: string): number =>
	item.startsWith(BREAK) ? 2 ** -20 : item.startsWith(' ') ? 0.75 : 1;

/** Returns how many times more often each item is in the first list than in the second. */
function subtract(some: readonly string[], others: readonly string[]): Map<string, number> {
	const counts = new Map<string, number>();
	for (const each of some) counts.set(each, (counts.get(each) ?? 0) + 1);
	for (const each of others) counts.set(each, (counts.get(each) ?? 0) - 1);
	return counts;
}

/**
 * Stores the texts of many versions of a post in a shared document. The texts are divided into sections, and
 * equal sections are stored once, as most versions differ in a few sections only.
 */
export class KeptTexts {
	/**
	 * The words of the sections that were compared, as finding them takes long in a long post. The pairs of
	 * words and the paragraphs come after them, as `weigh` tells them apart.
	 */
	private readonly words = new Map<string, readonly string[]>();

	constructor(private readonly document: SharedDocument) {}

	private get sections() {
		return this.document.getMap<string>('kept sections');
	}

	keep(texts: Texts): NamedTexts {
		const { sections } = this;
		for (const section of Object.values(texts).flatMap(toSections)) {
			const name = nameSection(section);
			if (!sections.has(name)) sections.set(name, section);
		}
		return nameTexts(texts);
	}

	/** Deletes all sections that don't belong to any of these texts. */
	keepOnly(texts: readonly NamedTexts[]): void {
		const kept = new Set(texts.flatMap((each) => Object.values(each).flat()));
		for (const name of this.sections.keys()) {
			if (!kept.has(name)) this.sections.delete(name);
		}
		this.words.clear();
	}

	read(names: readonly string[]): string {
		const { sections } = this;
		return names.map((name) => sections.get(name) ?? '').join(BREAK);
	}

	/**
	 * Whether the sections with these names make up the text. This is checked after each typed letter, so the
	 * sections are only read if their total length fits.
	 */
	isText(names: readonly string[], text: string): boolean {
		const { sections } = this;
		const lengths = names.map((name) => BREAK.length + (sections.get(name)?.length ?? 0));
		const length = lengths.reduce((sum, each) => sum + each, -BREAK.length);
		return length === text.length && this.read(names) === text;
	}

	private listWords(name: string): readonly string[] {
		const section = this.sections.get(name) ?? '';
		const known = this.words.get(section);
		if (known) return known;
		const paragraphs = section.split(BREAK).map((paragraph) => BREAK + paragraph);
		const single = wordsIn(section);
		const pairs = single.map((word, at) => ` ${single[at - 1] ?? ''} ${word}`);
		const words = [...single, ...pairs, ...paragraphs];
		this.words.set(section, words);
		return words;
	}

	/**
	 * Compares a text with others. `note` is called when the number of a word's copies that another text has
	 * more than this one changes, and `read` once this is done for a text. Most texts hardly differ from the one
	 * before, so only this difference is counted.
	 */
	private compareEach<Result>(
		text: readonly string[],
		others: readonly (readonly string[])[],
		note: (word: string, more: number, before: number) => void,
		read: () => Result,
	): Result[] {
		const counts = new Map<string, number>();
		let former = text;
		return others.map((other) => {
			for (const [name, times] of subtract(other, former)) {
				for (const word of times === 0 ? [] : this.listWords(name)) {
					const before = counts.get(word) ?? 0;
					counts.set(word, before + times);
					note(word, before + times, before);
				}
			}
			former = other;
			return read();
		});
	}

	/** Returns, for each of the others, the words that a text has more often. */
	findMissing(
		text: readonly string[],
		others: readonly (readonly string[])[],
	): ReadonlySet<string>[] {
		const missing = new Set<string>();
		const note = (word: string, more: number) => {
			if (more < 0 && weigh(word) === 1) {
				missing.add(word);
			} else {
				missing.delete(word);
			}
		};
		return this.compareEach(text, others, note, () => new Set(missing));
	}

	/**
	 * Returns how different each of the others is from a text: the number of words that are in only one of the
	 * two, and what `weigh` adds for pairs of words and for paragraphs. The tiny fraction for a paragraph
	 * decides between texts with the same number.
	 */
	compare(text: readonly string[], others: readonly (readonly string[])[]): number[] {
		let total = 0;
		const note = (word: string, more: number, before: number) => {
			total += (Math.abs(more) - Math.abs(before)) * weigh(word);
		};
		return this.compareEach(text, others, note, () => total);
	}
}
