import { WORDS } from './same-blocks';
import { digest } from './same-hand';
import type { SharedDocument } from './shared-text';
import type { Texts } from './shown-list';

/** A post's texts by field, each as the names of its sections. */
export type NamedTexts = Readonly<Record<string, readonly string[]>>;

/** What stands between two paragraphs. */
const BREAK = '\n\n';

/** A section has about so many paragraphs. */
const SECTION_SIZE = 8;

/**
 * A text in sections. Where one ends is told by its last paragraph alone, so that all others stay the same when somebody
 * writes in one.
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

/** The names that `KeptTexts.keep` gives these texts: the same ones for the same texts. */
export const nameTexts = (texts: Texts): NamedTexts =>
	Object.fromEntries(
		Object.entries(texts).map(([field, text]) => [field, toSections(text).map(nameSection)]),
	);

export const wordsIn = (html: string): readonly string[] =>
	html.replace(/<[^>]*>/g, ' ').match(WORDS) ?? [];

/** How many things stand in one of two lists alone. */
function countOthers(some: readonly string[], others: readonly string[]): number {
	const counts = new Map<string, number>();
	for (const each of some) counts.set(each, (counts.get(each) ?? 0) + 1);
	for (const each of others) counts.set(each, (counts.get(each) ?? 0) - 1);
	return [...counts.values()].reduce((sum, count) => sum + Math.abs(count), 0);
}

/** The texts of many versions of a post. A document keeps each section once: most versions have it in common. */
export class KeptTexts {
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

	/** Deletes all sections that none of these texts has. */
	keepOnly(texts: readonly NamedTexts[]): void {
		const kept = new Set(texts.flatMap((each) => Object.values(each).flat()));
		for (const name of this.sections.keys()) {
			if (!kept.has(name)) this.sections.delete(name);
		}
	}

	read(names: readonly string[]): string {
		const { sections } = this;
		return names.map((name) => sections.get(name) ?? '').join(BREAK);
	}

	/** Whether these are the names of a text. Each letter asks that, so texts of another length aren't read. */
	isText(names: readonly string[], text: string): boolean {
		const { sections } = this;
		const lengths = names.map((name) => BREAK.length + (sections.get(name)?.length ?? 0));
		const length = lengths.reduce((sum, each) => sum + each, -BREAK.length);
		return length === text.length && this.read(names) === text;
	}

	/** How many words one of two texts has alone; where those are as many, the paragraphs tell. */
	compare(some: readonly string[], others: readonly string[]): number {
		const own = this.read(some.filter((name) => !others.includes(name)));
		const theirs = this.read(others.filter((name) => !some.includes(name)));
		const paragraphs = countOthers(own.split(BREAK), theirs.split(BREAK));
		return countOthers(wordsIn(own), wordsIn(theirs)) + paragraphs / 2 ** 20;
	}
}
