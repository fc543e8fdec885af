/**
 * Names the text that an event edits, where the host's view doesn't. On Android, such a view numbers its events above
 * the counter of its text. On iOS it takes none with a counter, and counts on by itself: only time and words tell.
 */
import { compare, sizeOf } from './difference';
import { type Exchange, type Sent, parse } from './exchange';

/** What an event tells of the text that it edits. A blur has no counter. */
interface Mark {
	readonly number?: number;
	readonly eventCount?: number;
}

/** More events than a view can have on their way: a counter so much higher is above that of each of them. */
const OUTBID = 100;
/** A text has reached its view after so many milliseconds: at the least, as a rule, and with a busy script. */
const WAY = { least: 5, usual: 40, most: 900 } as const;

export class WhichText {
	/** The counter of the last event, or one that outbids those on their way. */
	eventCount: number | undefined;
	/** Whether the last event may have edited another text than the one found. */
	isGuess = false;
	/** The text that the view had at its last event, and all that it has to take since. */
	private texts: readonly (Mark & { readonly number: number; readonly sentAt: number })[] = [];
	private last: (Mark & { readonly sent: Sent }) | undefined;

	constructor(private readonly isIOS: boolean) {}

	/**
	 * The counter that a text goes out with. The view takes one without, or with a higher than its own. On Android only
	 * the first does without: from then on, each event tells its text.
	 */
	send(sent: Sent): number | undefined {
		if (this.last?.sent === sent) return this.last.eventCount;
		if (!sent.isOwn) {
			const hasCounter = !this.isIOS && this.texts.length > 0;
			const eventCount = hasCounter ? (this.eventCount ?? 0) + OUTBID : undefined;
			this.eventCount = eventCount;
			this.texts = [...this.texts, { number: sent.number, eventCount, sentAt: Date.now() }];
		}
		this.last = { sent, eventCount: this.eventCount };
		return this.eventCount;
	}

	/** The number of the text that an event edits. A key brings no text, and a caret comes behind its letters. */
	find(state: Exchange, { number, eventCount }: Mark, html?: string, isCaret = false): number {
		if (eventCount !== undefined) this.eventCount = Math.max(eventCount, this.eventCount ?? 0);
		const { texts } = this;
		if (number !== undefined) {
			this.texts = texts.filter((text) => text.number >= number);
			return number;
		}
		this.isGuess = texts.length > 1 && (this.isIOS || eventCount === undefined);
		const at = this.isGuess
			? this.guess(state, html, isCaret)
			: texts.findLastIndex((text) => (text.eventCount ?? 0) < (eventCount ?? Infinity));
		this.texts = texts.slice(at);
		return this.texts[0]!.number;
	}

	/** The same for a key that the view has carried out: by now it has the newest text, as a rule. */
	findLikely(number: number): number {
		return this.isGuess ? this.texts[this.findArrived(WAY.usual)]!.number : number;
	}

	/** The last text that was sent so long ago. */
	private findArrived(way: number): number {
		const latest = Date.now() - way;
		return Math.max(
			0,
			this.texts.findLastIndex(({ sentAt }) => sentAt < latest),
		);
	}

	/**
	 * What a view reports is nearer to the text that it had than to those before. The same text as a newer one tells
	 * nothing, since a letter may be deleted again.
	 */
	private guess(state: Exchange, html: string | undefined, isCaret: boolean): number {
		const at = this.findArrived(WAY.most);
		if (html === undefined) return at;
		const reported = parse(state, html);
		const possible = this.findArrived(WAY.least);
		const shown = this.texts.map(({ number }) => state.held.find((one) => one.number === number));
		const sizes = shown.map((one, place) =>
			one && place <= possible ? sizeOf(compare(parse(state, one.html), reported)) : Infinity,
		);
		const least = Math.min(...sizes);
		const nearest = Math.max(at, sizes.lastIndexOf(least));
		if (least === 0) return isCaret && html !== shown[0]?.html ? nearest : at;
		// A letter may have taken the place of all that was selected.
		const { start = 0, end = 0 } = shown[at]?.caret ?? {};
		return least < sizes[at]! - (end - start) ? nearest : at;
	}
}
