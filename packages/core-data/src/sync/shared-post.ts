import type { Block } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { writeContent } from '../post-content/edit-blocks';
import { omitKeys } from '../state/same-or-changed';
import { SharedList, fieldOf } from './shared-list';
import { type Known, type SharedDocument, getKnown } from './shared-text';
import { ShownList, type Texts, type Writing, listParts } from './shown-list';
import { SiteVersions, type Version } from './site-versions';

/** A post as the site has it. */
export interface SiteVersion extends Writing {
	/** When it was saved, in a form that sorts. */
	readonly time: string;
	readonly text: string;
}

const textsOf = ({ words, text }: SiteVersion): Texts => ({ ...words, content: text });

/**
 * A post that several people write in. A document has it in parts, each of which can change without the
 * others: so whoever writes, moves, splits, joins or deletes takes no word of anybody else's.
 *
 * A list begins with what the site has, and all who begin with that have the same list. Where somebody has saved
 * without a word to those here, as from a phone or while a line was away, a new one begins with it. Everybody goes
 * to the list that the site's version belongs to, and brings along what the site hasn't got.
 */
export class SharedPost {
	private readonly view: ShownList;
	private readonly versions: SiteVersions;
	/** What the document and this editor both had last. */
	private shown: Writing;
	/** What was sent to the site last. */
	private sent: Version | undefined;
	/** What was there when this page was opened: whoever wrote it may have closed theirs. */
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

	/** Nobody has changed what the site has. */
	get isEmpty(): boolean {
		return !this.versions.latest;
	}

	/** The post as all have made it, with the ids of this editor. */
	read(): Writing {
		if (!this.isEmpty) {
			this.join();
			this.shown = this.view.read(this.shown);
		}
		return this.shown;
	}

	/** Gives everybody what this editor has made of the blocks, or of other texts. */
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
		const { latest } = this.versions;
		if (!latest) return blocks === this.site.blocks;
		return [latest.texts.content, latest.stored.content].includes(writeContent({ blocks }));
	}

	/** Learns what the site has: what was saved elsewhere becomes everybody's, beside what isn't saved yet. */
	receive(site: SiteVersion): void {
		if (this.isEmpty) {
			this.shown = this.site = site;
		} else if (!this.versions.isKnown(site.time, textsOf(site))) {
			this.read();
			// At once: whoever hears of the list also hears what was brought along.
			this.document.transact(() => {
				this.begin(site);
				this.join();
				this.versions.forget();
			});
		}
	}

	/** What goes to the site, of these fields. Others hear of it first: they may find it there before the answer comes. */
	send(fields: readonly string[]): Texts {
		const { blocks, words } = this.read();
		const { latest } = this.versions;
		if (!latest) return {};
		const { list } = this.view;
		const isSent = ([entry]: [string, unknown]) => fields.includes(fieldOf(entry));
		const all = { ...words, content: writeContent({ blocks }) };
		const texts = Object.fromEntries(
			Object.entries(all).filter(([field]) => fields.includes(field)),
		);
		this.sent = {
			list: latest.list,
			parts: list.omitFirst(
				Object.fromEntries([
					...Object.entries(latest.parts).filter((part) => !isSent(part)),
					...Object.entries(list.read()).filter(isSent),
				]),
			),
			texts: { ...latest.texts, ...texts },
			stored: omitKeys(latest.stored, fields),
		};
		this.versions.send(this.sent);
		return texts;
	}

	/** Notes that the site has what was sent, and as what it has `stored` that. */
	save(site: SiteVersion, stored: Texts): void {
		if (!this.sent) {
			this.receive(site);
			return;
		}
		const { sent, versions } = this;
		const changed = Object.entries(stored).filter(([field, text]) => text !== sent.texts[field]);
		this.sent = undefined;
		this.document.transact(() => {
			const all = { ...sent.stored, ...Object.fromEntries(changed) };
			versions.save(site.time, { ...sent, stored: all });
			versions.forget();
		});
	}

	private begin(site: SiteVersion): void {
		const texts = textsOf(site);
		const content = writeContent(site);
		const stored: Texts = content === site.text ? {} : { content: site.text };
		this.versions.begin(site.time, texts, (list) => ({
			parts: listParts(site, list),
			texts: { ...texts, content },
			stored,
		}));
	}

	/** Goes to the list that the site's version belongs to, on the way that others have gone before. */
	private join(): void {
		const { versions, view } = this;
		const { list } = versions.latest!;
		while (view.list.name !== list) {
			const next = versions.getFirst(versions.findNext(view.list.name, list))!;
			this.moveTo(new SharedList(this.document, next.list, next.parts));
		}
	}

	/** Writes into another list what that hasn't got of this one, and goes on there. */
	private moveTo(next: SharedList): void {
		const { document, found, shown, versions, view } = this;
		const former = view.list;
		if (former.name === '') {
			view.enter(next, shown, shown);
			return;
		}
		const move = versions.getMove(former.name, next.name);
		// Who follows others brings their own words alone: all would stand there several times.
		const known = getKnown(document, move && [move.known, found]);
		const parts = former.read(move && known);
		const all = view.read(shown);
		const mine = view.read(all, parts);
		const base = view.read(mine, versions.findCommon(former, next.name));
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
}
