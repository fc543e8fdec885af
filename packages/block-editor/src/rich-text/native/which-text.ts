/**
 * Finds out which text an event of the native view is about. New views return the number of the text. For
 * older views, only this module deals with the missing number. On Android, they continue counting events from
 * the counter that was sent with a text, so the event's counter tells. On iOS, they ignore texts sent with a
 * counter and count on by themselves. There, the text is guessed from the words and the time, and the guess
 * may be wrong.
 */
import type { MarquetSelection as Caret, MarquetText } from '@veltrane/host/keyboard';
import { findEdit } from '@veltrane/rich-text';
import { type Sent, isSameCaret } from './exchange';

/** The parts of an event that tell which text the event is about. A blur event has no counter. */
interface Mark {
	readonly number?: number;
	readonly eventCount?: number;
}

/** What is sent to the view along with a text. */
type Told = Pick<MarquetText, 'eventCount' | 'selection'>;

/** A text that the view has or is going to get, without its root tag. */
interface Text {
	readonly number: number;
	readonly html: string;
	/** The counter sent with the text, if any. */
	readonly eventCount?: number;
	readonly sentAt: number;
	/** Whether the selection was in this text when it was sent. */
	readonly isSelected: boolean;
}

/**
 * More events than can be on their way from a view at the same time. A counter raised by this number is
 * higher than the counters of all of them.
 */
const OUTBID = 100;
/** The milliseconds after which a text has usually reached its view. */
const WAY = 60;
/**
 * After this many timers of `WAY` milliseconds, the script has also received all events about the previous
 * text.
 */
const WAYS = 3;

/**
 * After Backspace or Delete, `findNearest` adds this number to the size of each edit that deletes no letter,
 * because such an edit is unlikely.
 */
const UNLIKELY = 8;

/**
 * The highest counter that any view has sent or received. The phone may reuse a removed view for another
 * text, and such a view continues counting from its own counter.
 */
let highest = 0;

export class WhichText {
	/** The counter of the last event, or the higher one that was sent with a text since. */
	private eventCount: number | undefined;
	/** The text that the view had at its last event, followed by the texts that were sent since. */
	private texts: readonly Text[] = [];
	/** The number of the last text that has certainly reached the view. */
	private arrived = 0;
	private last: { readonly sent: Sent; readonly html: string; readonly told: Told } | undefined;
	private isNamed = false;
	/** Called once it's known in which text Backspace or Delete was pressed. */
	private deletion: ((number?: number) => void) | undefined;

	constructor(private readonly isIOS: boolean) {}

	/** Whether the numbers that `find` returns are guesses. */
	get isGuessing(): boolean {
		return this.isIOS && !this.isNamed;
	}

	/**
	 * Returns what has to be sent to the view along with a text. The view takes a text without a counter, or
	 * with a higher counter than its own. On Android, only the first text is sent without a counter: with all
	 * others, the counters of the following events tell which text the events are about.
	 */
	send(sent: Sent, html: string, selection: Caret | null, isSelected: boolean): Told {
		const { last } = this;
		if (last?.sent === sent) return last.told;
		if (!sent.isOwn) {
			const isCounted = !this.isIOS && this.texts.length > 0;
			const eventCount = isCounted ? (this.eventCount ?? highest) + OUTBID : undefined;
			this.eventCount = eventCount;
			highest = Math.max(eventCount ?? 0, highest);
			const sentAt = Date.now();
			this.texts = [...this.texts, { number: sent.number, html, eventCount, sentAt, isSelected }];
			if (this.isGuessing && this.texts.length > 1) this.awaitArrival(sent.number, WAYS);
		}
		const { eventCount } = this;
		// A view takes a text only if a part of the `text` prop has changed. A view that doesn't know the
		// number would ignore the same text, although the user has typed in the view since. So the selection
		// is left out to make a difference.
		const isSame =
			!this.isNamed &&
			last?.html === html &&
			last.told.eventCount === eventCount &&
			isSameCaret(last.told.selection, selection);
		const told = { eventCount, selection: isSame ? null : selection };
		this.last = { sent, html, told };
		return told;
	}

	/**
	 * Waits for several timers, one after the other, until a text counts as arrived. The clock alone isn't
	 * enough: while the script is busy, time passes but no events are received.
	 */
	private awaitArrival(number: number, ways: number): void {
		if (ways === 0) this.arrived = number;
		else setTimeout(() => this.awaitArrival(number, ways - 1), WAY);
	}

	/**
	 * Logs that a view on Android has reported something about a text that the editor has replaced since. The
	 * text of such an event is dropped, and what the user typed is applied to the latest text. Developers of
	 * host apps search their logs for these very words.
	 */
	logLate(handler: 'onChange' | 'onSelectionChange' | 'handleDelete', { eventCount }: Mark): void {
		const lastEventCount = this.eventCount;
		if (this.isIOS || eventCount === undefined || lastEventCount === undefined) return;
		if (eventCount > lastEventCount) return;
		console.log(
			`Dropping ${handler} from Marquet as its event counter is older than latest sent to the native side. Got ${eventCount} but lastEventCount is ${lastEventCount}.`,
		);
	}

	/**
	 * Returns the number of the text that an event is about. `isLeft` tells that the user's input goes to
	 * another text by now.
	 */
	find({ number, eventCount }: Mark, html?: string, isLeft = false): number {
		if (eventCount !== undefined) {
			this.eventCount = Math.max(eventCount, this.eventCount ?? 0);
			highest = Math.max(eventCount, highest);
		}
		this.isNamed = number !== undefined;
		const { texts } = this;
		let at: number;
		if (number !== undefined) {
			at = texts.findLastIndex((text) => text.number <= number);
		} else if (!this.isIOS && eventCount !== undefined) {
			at = texts.findLastIndex((text) => (text.eventCount ?? 0) < eventCount);
		} else if (html === undefined) {
			this.settle();
			return texts.at(-1)!.number;
		} else {
			at = this.findNearest(html, isLeft);
		}
		const [had, ...coming] = texts.slice(Math.max(0, at)) as [Text, ...Text[]];
		this.texts = [{ ...had, html: html ?? had.html }, ...coming];
		return had.number;
	}

	/**
	 * Calls `tell` with the number of the text in which Backspace or Delete was pressed. On iOS, the key
	 * event of an older view may not contain this number. But if the key has deleted a letter, the view
	 * reports the changed text in the same moment, and the number is found by that. If not, `tell` is called
	 * without a number.
	 */
	findDeletion(mark: Mark, tell: (number?: number) => void): void {
		const number = this.find(mark);
		const isKnown = !this.isGuessing || this.texts.length === 1;
		if (isKnown) tell(number);
		if (!this.isGuessing) return;
		const deletion = isKnown ? () => {} : tell;
		this.deletion = deletion;
		setTimeout(() => this.deletion === deletion && this.settle());
	}

	private settle(number?: number): void {
		const { deletion } = this;
		this.deletion = undefined;
		deletion?.(number);
	}

	/**
	 * Returns the index of the text that the reported HTML differs from least: most likely, the view had this
	 * text.
	 */
	private findNearest(html: string, isLeft: boolean): number {
		const { texts } = this;
		// When the view takes a text that isn't selected, it loses the keyboard. So the user can't have typed
		// in this text or a later one.
		const lastSelected = texts.findLastIndex(({ isSelected }) => isSelected);
		const last = isLeft ? Math.max(0, lastSelected) : Infinity;
		const latest = Date.now() - WAY;
		const likely = Math.max(
			0,
			texts.findLastIndex(({ sentAt }, at) => at <= last && sentAt < latest),
		);
		const edits = texts.map((text, at) => {
			const { start, end, text: typed } = findEdit(text.html, html);
			const size = end - start + typed.length;
			const hasDeleted = size > 0 && !typed;
			const isPossible = text.number >= this.arrived && (at <= last || size === 0);
			const oddity = this.deletion && !hasDeleted ? UNLIKELY : 0;
			return { size: isPossible ? size + oddity : Infinity, hasDeleted };
		});
		const sizes = edits.map(({ size }) => size);
		const least = Math.min(...sizes);
		// On Android, only a blur event has no counter. The events after it may still be about an older text,
		// and their counters tell. So of several texts that are the same, the blur counts for the first.
		const latestAt = sizes[likely] === least ? likely : sizes.lastIndexOf(least);
		const at = this.isIOS ? latestAt : sizes.indexOf(least);
		this.settle(edits[at]!.hasDeleted ? texts[at]!.number : undefined);
		return at;
	}
}
