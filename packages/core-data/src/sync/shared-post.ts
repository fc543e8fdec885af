import { type Block, parse } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { writeContent } from '../post-content/edit-blocks';
import { omitKeys } from '../state/same-or-changed';
import { asFormer } from './same-blocks';
import { SharedList } from './shared-list';
import { type Known, type SharedDocument, getKnown } from './shared-text';
import { ShownList, type Texts, type Writing, listParts } from './shown-list';
import { SiteVersions, type Version } from './site-versions';

/** A post as the site has it. */
export interface SiteVersion extends Writing {
	/** When the post was saved, in a form that sorts. */
	readonly time: string;
	readonly text: string;
}

const textsOf = ({ words, text }: SiteVersion): Texts => ({ ...words, content: text });

/**
 * A post that several people write in, as one of their editors has it. README.md tells how that goes.
 *
 * The post's blocks and texts are in a list that begins with what the site has. Where somebody has saved without telling
 * the editors, as from a phone or while a line was away, a new list begins. Everybody goes on in the list that the site's
 * version was saved from, and brings along what the site lacks.
 */
export class SharedPost {
	private readonly view: ShownList;
	private readonly versions: SiteVersions;
	/** What the document and this editor had in common last. */
	private shown: Writing;
	/** The last save, until its answer comes. */
	private sent: { texts: Texts; version: Version } | undefined;
	/** What the document had when this page was opened: whoever wrote that may be gone, and can't bring it along. */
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

	/** Whether nobody has changed what the site has. */
	get isEmpty(): boolean {
		return this.versions.isEmpty;
	}

	/** The post as everybody has it. Blocks that haven't changed are the same objects. */
	read(): Writing {
		if (!this.isEmpty) {
			this.join();
			this.shown = this.view.read(this.shown);
		}
		return this.shown;
	}

	/** Gives everybody the changes of this editor. */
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
			this.view.write(from, to, true);
		});
		this.shown = to;
	}

	/** Whether the site has these blocks. */
	hasSaved(blocks: Block[]): boolean {
		return this.isEmpty
			? blocks === this.site.blocks
			: this.versions.hasLatest(writeContent({ blocks }));
	}

	/** Takes over what the site has. What was saved elsewhere stands beside what isn't saved yet, for everybody. */
	receive(site: SiteVersion): void {
		this.document.transact(() => this.versions.adopt());
		if (this.isEmpty) {
			this.shown = this.site = site;
		} else if (!this.versions.isKnown(site.time, textsOf(site))) {
			this.read();
			// In one step: whoever hears of the new list also hears what was brought to it.
			this.document.transact(() => {
				this.begin(site);
				this.join();
				this.versions.forget();
			});
		}
	}

	/** Returns what a save of these fields sends. Others hear of that first: the site may have it before it answers. */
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

	/** Notes that the site has what was sent, and the form in which it has `stored` that. */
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

	/** Goes to the list that the site's version was saved from, by the way that others have gone. */
	private join(): void {
		const { versions, view } = this;
		const { list } = versions.latest!;
		while (view.list.name !== list) {
			const next = versions.findNext(view.list.name, list);
			this.moveTo(new SharedList(this.document, next, versions.getFirst(next)));
		}
	}

	/** Brings to another list what that lacks of this one, and goes on there. */
	private moveTo(next: SharedList): void {
		const { document, found, shown, versions, view } = this;
		const former = view.list;
		if (former.name === '') {
			view.enter(next, shown, shown);
			return;
		}
		const move = versions.getMove(former.name, next.name);
		// Whoever follows others brings their own words alone. Those of all would stand there several times.
		const known = getKnown(document, move && [move.known, found]);
		const parts = former.read(move && known);
		const all = view.read(shown);
		const mine = view.read(all, parts);
		const common = versions.findBrought(former, next.name);
		const base = common ? view.read(mine, common) : this.findBase(former, next.name, mine);
		const there = Object.keys(next.omitFirst(next.read()));
		document.transact(() => {
			view.enter(next, base, all);
			view.write(base, mine);
			versions.addMove({
				from: former.name,
				to: next.name,
				parts: former.omitFirst(parts),
				known,
				arrived: move?.arrived ?? omitKeys(next.omitFirst(next.read()), there),
			});
		});
	}

	/** What two lists have in common where nobody has gone from one to the other yet, with the ids of `mine`. */
	private findBase(list: SharedList, other: string, mine: Writing): Writing {
		const { content, ...words } = this.versions.findClosest(list.name, other);
		const first = this.view.read(mine, list.parts);
		return {
			blocks: content === undefined ? first.blocks : asFormer(parse(content), mine.blocks),
			words: { ...first.words, ...words },
		};
	}
}
