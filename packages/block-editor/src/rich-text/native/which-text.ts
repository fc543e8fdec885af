/**
 * Which text an event edits. Views may name it; for the others it is found out here, and nowhere else. On Android, such
 * a view numbers its events above the counter of its text. On iOS it takes none with a counter, and counts on by
 * itself: only words and time tell, so this may be wrong there.
 */
import { findEdit } from '@veltrane/is-shallow-equal';
import { BACKSPACE, DELETE } from '@veltrane/keycodes';
import type { Sent } from './exchange';

/** What an event tells of the text that it edits. A blur has no counter. */
interface Mark {
	readonly number?: number;
	readonly eventCount?: number;
	readonly keyCode?: number;
}

/** A text that the view has or will have, without its root tag. */
interface Text {
	readonly number: number;
	readonly html: string;
	/** What it went out with, if anything. */
	readonly eventCount?: number;
	readonly sentAt: number;
}

/** More events than a view can have on their way: a counter so much higher is above that of each of them. */
const OUTBID = 100;
/** A text has reached its view after so many milliseconds: as a rule, and with a busy script. */
const WAY = { usual: 40, most: 900 } as const;

/** The highest counter that any view had or was sent: a phone may use one again, which then counts on from its own. */
let highest = 0;

export class WhichText {
	/** The counter of the last event, or one that outbids those on their way. */
	eventCount: number | undefined;
	/** The text that the view had at its last event, and all that it has to take since. */
	private texts: readonly Text[] = [];
	private last: { readonly sent: Sent; readonly eventCount?: number } | undefined;
	/** Backspace or Delete was pressed, and the next text has fewer letters. */
	private isDeleting = false;

	constructor(private readonly isIOS: boolean) {}

	/**
	 * The counter that a text goes out with. The view takes one without, or with a higher than its own. On Android only
	 * the first does without: from then on, each event tells its text.
	 */
	send(sent: Sent, html: string): number | undefined {
		if (this.last?.sent === sent) return this.last.eventCount;
		if (!sent.isOwn) {
			const isCounted = !this.isIOS && this.texts.length > 0;
			const eventCount = isCounted ? (this.eventCount ?? highest) + OUTBID : undefined;
			this.eventCount = eventCount;
			highest = Math.max(eventCount ?? 0, highest);
			this.texts = [...this.texts, { number: sent.number, html, eventCount, sentAt: Date.now() }];
		}
		this.last = { sent, eventCount: this.eventCount };
		return this.eventCount;
	}

	/** The number of the text that an event edits. A key brings no text. */
	find({ number, eventCount, keyCode }: Mark, html?: string): number {
		if (eventCount !== undefined) {
			this.eventCount = Math.max(eventCount, this.eventCount ?? 0);
			highest = Math.max(eventCount, highest);
		}
		const { texts } = this;
		let at: number;
		if (number !== undefined) {
			at = texts.findLastIndex((text) => text.number <= number);
		} else if (!this.isIOS && eventCount !== undefined) {
			at = texts.findLastIndex((text) => (text.eventCount ?? 0) < eventCount);
		} else if (html === undefined) {
			// The text that follows tells more.
			this.isDeleting = keyCode === BACKSPACE || keyCode === DELETE;
			return texts[this.findArrived(WAY.usual)]!.number;
		} else {
			at = this.findNearest(html);
			this.isDeleting &&= html === texts[at]!.html;
		}
		const [had, ...coming] = texts.slice(Math.max(0, at)) as [Text, ...Text[]];
		this.texts = [{ ...had, html: html ?? had.html }, ...coming];
		return had.number;
	}

	/** The last text that was sent so long ago. */
	private findArrived(way: number): number {
		const latest = Date.now() - way;
		return Math.max(
			0,
			this.texts.findLastIndex(({ sentAt }) => sentAt < latest),
		);
	}

	/** What a view reports is nearer to the text that it had than to others. */
	private findNearest(html: string): number {
		const arrived = this.findArrived(WAY.most);
		const sizes = this.texts.map((text, at) => {
			const { start, end, text: typed } = findEdit(text.html, html);
			const isPossible = at >= arrived && !(this.isDeleting && (typed || start === end));
			return isPossible ? end - start + typed.length : Infinity;
		});
		if (sizes[0] === 0) return 0;
		const least = Math.min(...sizes);
		const likely = least === Infinity ? arrived : this.findArrived(WAY.usual);
		return sizes[likely] === least ? likely : sizes.lastIndexOf(least);
	}
}
