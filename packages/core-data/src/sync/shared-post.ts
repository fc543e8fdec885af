import { type Block, parse } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { writeContent } from '../post-content/edit-blocks';
import { omitKeys } from '../state/same-or-changed';
import { asFormer } from './same-blocks';
import { SharedList } from './shared-list';
import { type Known, type SharedDocument, getKnown } from './shared-text';
import { ShownList, type Texts, type Writing, listParts } from './shown-list';
import { SiteVersions, type Version } from './site-versions';

/** A post as the site has stored it. */
export interface SiteVersion extends Writing {
	/** The time of the last save, as a text that can be sorted. */
	readonly time: string;
	readonly text: string;
}

const textsOf = ({ words, text }: SiteVersion): Texts => ({ ...words, content: text });

/**
 * A post that several people are editing, as one of their editors has it. README.md explains how this works.
 *
 * The post's blocks and texts are in a list that begins with the version on the site. If somebody saves the
 * post without telling the editors, for example from a phone or without a connection to them, a new list
 * begins with that version. All editors then move to the new list, and add to it what isn't saved yet.
 */
export class SharedPost {
	private readonly view: ShownList;
	private readonly versions: SiteVersions;
	/** The post as it was when this editor last read it from the document, or wrote it there. */
	private shown: Writing;
	/** The last save, until the site has answered it. */
	private sent: { texts: Texts; version: Version } | undefined;
	/**
	 * The changes that the document contained when this page was opened. This editor brings them along when
	 * it moves to another list, as their authors may have closed their pages.
	 */
	private readonly found: Known;

	constructor(
		private readonly document: SharedDocument,
		private site: SiteVersion,
	) {
		this.shown = site;
		this.view = new ShownList(new SharedList(document, ''));
		this.versions = new SiteVersions(document);
		this.found = getKnown(document);
	}

	/** Whether nobody has edited the post yet, so that the document doesn't contain it. */
	get isEmpty(): boolean {
		return this.versions.isEmpty;
	}

	/** Returns the post with the changes of all editors. Blocks that haven't changed stay the same objects. */
	read(): Writing {
		if (!this.isEmpty) {
			this.join();
			this.shown = this.view.read(this.shown);
		}
		return this.shown;
	}

	/** Shares the changes of this editor with the others. `from` is the version before the changes. */
	change(
		{ blocks = this.shown.blocks, words }: Partial<Writing>,
		from: Writing = this.shown,
	): void {
		const to = { blocks, words: { ...this.shown.words, ...words } };
		if (blocks === from.blocks && dequal(to.words, from.words)) {
			return;
		}
		this.document.transact(() => {
			if (this.isEmpty) {
				this.begin(this.site);
			}
			this.join();
			this.view.write(from, to);
		});
		this.shown = to;
	}

	/** Whether the site has stored these blocks. */
	hasSaved(blocks: Block[]): boolean {
		return this.isEmpty
			? blocks === this.site.blocks
			: this.versions.hasLatest(writeContent({ blocks }));
	}

	/**
	 * Receives the version that the site has. If it was saved elsewhere, all editors show it together with
	 * the changes that aren't saved yet.
	 */
	receive(site: SiteVersion): void {
		if (this.isEmpty) {
			this.shown = this.site = site;
		} else if (!this.versions.isKnown(site.time, textsOf(site))) {
			this.read();
			// This is one transaction, so that other editors receive the new list together with the changes
			// that are brought to it.
			this.document.transact(() => {
				this.begin(site);
				this.join();
				this.versions.forget();
			});
		}
	}

	/**
	 * Returns the texts that a save of these fields has to send. They are also noted in the document, so that
	 * other editors recognise them if they read the post from the site before this save is answered.
	 */
	send(fields: readonly string[]): Texts {
		const { blocks, words } = this.read();
		if (this.isEmpty) return {};
		const all = { ...words, content: writeContent({ blocks }) };
		const texts = Object.fromEntries(
			Object.entries(all).filter(([field]) => fields.includes(field)),
		);
		this.sent = { texts, version: this.versions.send(texts) };
		return texts;
	}

	/**
	 * Notes that the site has stored what `send` returned. `stored` contains the texts as the site has them,
	 * since it may have changed them.
	 */
	save(site: SiteVersion, stored: Texts): void {
		if (!this.sent) {
			this.receive(site);
			return;
		}
		const { sent, versions } = this;
		const changed = Object.entries(stored).filter(([field, text]) => text !== sent.texts[field]);
		this.sent = undefined;
		this.document.transact(() => {
			versions.save(site.time, sent.version, Object.fromEntries(changed));
			versions.forget();
		});
	}

	private begin(site: SiteVersion): void {
		const texts = { ...site.words, content: writeContent(site) };
		this.versions.begin(site.time, textsOf(site), texts, (list) => listParts(site, list));
	}

	/**
	 * Moves to the list from which the site's version was saved. If other editors have moved there before,
	 * this editor takes the same way, from list to list.
	 */
	private join(): void {
		const { versions, view } = this;
		const { list } = versions.latest!;
		while (view.list.name !== list) {
			const next = versions.findNext(view.list.name, list);
			this.moveTo(new SharedList(this.document, next, versions.getFirst(next)));
		}
	}

	/** Moves to another list, and writes there what the present list has and the other one lacks. */
	private moveTo(next: SharedList): void {
		const { document, found, shown, versions, view } = this;
		const former = view.list;
		if (former.name === '') {
			view.enter(next, shown, shown);
			return;
		}
		const move = versions.getMove(former.name, next.name);
		// If another editor has made the same move before, this one only brings its own changes and those
		// that were in the document when its page was opened. If each editor brought the changes of all, the
		// new list would contain them several times.
		const known = getKnown(document, move && [move.known, found]);
		const parts = former.read(move && known);
		const all = view.read(shown);
		const mine = view.read(all, parts);
		const common = versions.findBrought(former, next.name);
		const base = common ? view.read(mine, common) : this.findBase(former, next.name, mine);
		// If this is the way back to an earlier list, the present one began with what was written there. So
		// what the earlier list had before doesn't count, as its words may have moved since.
		const there = next.name < former.name ? next.read() : versions.getArrived(next.name);
		const changed = Object.keys(next.omitFirst(next.read()));
		document.transact(() => {
			view.enter(next, base, all, there);
			view.write(base, mine, there);
			versions.addMove({
				from: former.name,
				to: next.name,
				parts: former.omitFirst(parts),
				known,
				arrived: move?.arrived ?? omitKeys(next.omitFirst(next.read()), changed),
			});
		});
	}

	/**
	 * Returns what two lists have in common if no editor has moved from one to the other yet. The blocks have
	 * the same ids as those in `mine`.
	 */
	private findBase(list: SharedList, other: string, mine: Writing): Writing {
		const { content, ...words } = this.versions.findClosest(list.name, other);
		const first = this.view.read(mine, list.parts);
		return {
			blocks: content === undefined ? first.blocks : asFormer(parse(content), mine.blocks),
			words: { ...first.words, ...words },
		};
	}
}
