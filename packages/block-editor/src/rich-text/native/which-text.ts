/**
 * Which text an event edits. Views may name it; for the others it is found out here, and nowhere else. On Android, such
 * a view numbers its events above the counter of its text. On iOS it takes none with a counter, and counts on by
 * itself: only words and time tell, so this may be wrong there.
 */
import type { MarquetSelection as Caret, MarquetText } from '@veltrane/host/keyboard';
import { findEdit } from '@veltrane/rich-text';
import { type Sent, isSameCaret } from './exchange';

/** What an event tells of the text that it edits. A blur has no counter. */
interface Mark {
	readonly number?: number;
	readonly eventCount?: number;
}

/** What goes out with a text. */
type Told = Pick<MarquetText, 'eventCount' | 'selection'>;

/** A text that the view has or will have, without its root tag. */
interface Text {
	readonly number: number;
	readonly html: string;
	/** What it went out with, if anything. */
	readonly eventCount?: number;
	readonly sentAt: number;
	/** Whether people were to write in it. */
	readonly isSelected: boolean;
}

/** More events than a view can have on their way: a counter so much higher is above that of each of them. */
const OUTBID = 100;
/** As a rule, a text has reached its view after so many milliseconds. */
const WAY = 60;
/** Once the script was free for so many of these, it has also heard all that was done to the text before. */
const WAYS = 3;

/** So many letters have to speak for it that Backspace has deleted none. */
const UNLIKELY = 8;

/** The highest counter that any view had or was sent: a phone may use one again, which then counts on from its own. */
let highest = 0;

export class WhichText {
	/** The counter of the last event, or one that outbids those on their way. */
	private eventCount: number | undefined;
	/** The text that the view had at its last event, and all that it has to take since. */
	private texts: readonly Text[] = [];
	/** The number of the last text that the view must have by now. */
	private arrived = 0;
	private last: { readonly sent: Sent; readonly html: string; readonly told: Told } | undefined;
	private isNamed = false;
	/** Hears for which text Backspace or Delete was, once that is known. */
	private deletion: ((number?: number) => void) | undefined;

	constructor(private readonly isIOS: boolean) {}

	/**
	 * What a text goes out with. The view takes one without a counter, or with a higher than its own. On Android only the
	 * first does without: from then on, each event tells its text.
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
			const isUnsure = this.isIOS && !this.isNamed && this.texts.length > 1;
			if (isUnsure) this.awaitArrival(sent.number, WAYS);
		}
		const { eventCount } = this;
		// React sends only what differs. A view that names no text, and was written in, would never get the same again.
		const isSame =
			!this.isNamed &&
			last?.html === html &&
			last.told.eventCount === eventCount &&
			isSameCaret(last.told.selection, selection);
		const told = { eventCount, selection: isSame ? null : selection };
		this.last = { sent, html, told };
		return told;
	}

	/** A busy script runs no timer, so that the clock alone tells nothing. */
	private awaitArrival(number: number, ways: number): void {
		if (ways === 0) this.arrived = number;
		else setTimeout(() => this.awaitArrival(number, ways - 1), WAY);
	}

	/**
	 * Logs that a view on Android reports on a text which the editor has replaced since. The text of such an event is
	 * dropped, and what was typed is done to the latest one. Developers of hosts search their logs for these very words.
	 */
	logLate(handler: 'onChange' | 'onSelectionChange' | 'handleDelete', { eventCount }: Mark): void {
		const lastEventCount = this.eventCount;
		if (this.isIOS || eventCount === undefined || lastEventCount === undefined) return;
		if (eventCount > lastEventCount) return;
		console.log(
			`Dropping ${handler} from Marquet as its event counter is older than latest sent to the native side. Got ${eventCount} but lastEventCount is ${lastEventCount}.`,
		);
	}

	/** The number of the text that an event edits. `isLeft` says that people are to write elsewhere by now. */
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
	 * Tells for which text Backspace or Delete was. Such a key brings no text. But if the view has deleted a letter, it
	 * tells of that in the same moment, and if not, there is no number.
	 */
	findDeletion(mark: Mark, tell: (number?: number) => void): void {
		const number = this.find(mark);
		const isGuessed = this.isIOS && !this.isNamed;
		const isKnown = !isGuessed || this.texts.length === 1;
		if (isKnown) tell(number);
		if (!isGuessed) return;
		const deletion = isKnown ? () => {} : tell;
		this.deletion = deletion;
		setTimeout(() => this.deletion === deletion && this.settle());
	}

	private settle(number?: number): void {
		const { deletion } = this;
		this.deletion = undefined;
		deletion?.(number);
	}

	/** What a view reports is nearer to the text that it had than to others. */
	private findNearest(html: string, isLeft: boolean): number {
		const { texts } = this;
		// With the first text in which nobody is to write, the phone has taken the keyboard away.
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
		const at = sizes[likely] === least ? likely : sizes.lastIndexOf(least);
		this.settle(edits[at]!.hasDeleted ? texts[at]!.number : undefined);
		return at;
	}
}
