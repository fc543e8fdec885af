/**
 * Keeps track of which rich-text view has the keyboard, and for which text a keystroke is meant. The phone
 * gives the keyboard to the views in the order in which they were told to take it, and the views report this
 * in the same order. So they are kept in `line`. Whichever view reports a keystroke, it's meant for the last
 * view in the line.
 */
import type { NativeSyntheticEvent } from 'react-native';
import type { RawEvent } from 'react-native/Libraries/Core/RawEventEmitter';
import { areEventsLate, hearAll, tagOf } from './all-events';
import type { Writer } from './contract';
import { type TextReport, drawFirst, onceDrawn } from './drawing';
import { afterMoments } from './moments';

export type * from './contract';
export { drawFirst, onceDrawn };

/** A rich-text view, which can have the keyboard. */
export interface Holder {
	/** Writes into the text of this view what the user types while another view still has the keyboard. */
	readonly writer?: Writer;
	/** The number of the text that was last sent to the view. */
	readonly textNumber?: number;
	focus(): void;
	blur(): void;
}

/** The event handlers of a view, by the names of their props. */
export type Listeners = Readonly<Record<string, (event: NativeSyntheticEvent<never>) => void>>;

interface Place {
	readonly view: Holder;
	/** Whether the view was told to take the keyboard, but hasn't reported yet that it has it. */
	readonly isAsked?: boolean;
	/** Whether the view was told to give up the keyboard since then. */
	isLeaving?: boolean;
	/**
	 * Set if React has removed the view but the phone hasn't yet. Meanwhile, only these listeners get its
	 * events.
	 */
	gone?: { readonly tag: number | null; readonly listeners: Listeners };
	/**
	 * Tells the component of the view that the view has the keyboard. Called as soon as no other view is
	 * about to take the keyboard.
	 */
	tell?: () => void;
}

/**
 * The view that has the keyboard, if there is one, followed by the views that were told to take it, in the
 * order of these commands.
 */
let line: readonly Place[] = [];
let late: ReturnType<typeof hearAll> | undefined;
const followers = new Set<() => void>();

const getHolder = (): Place | undefined => line.find(({ isAsked }) => !isAsked);

function setLine(next: readonly Place[]): void {
	line = next;
	if (line.some(({ gone }) => gone)) {
		late ??= hearAll(hear);
	} else {
		late?.remove();
		late = undefined;
	}
	for (const hearOfIt of followers) hearOfIt();
	const [first] = line;
	if (first?.tell && !first.isLeaving && first.view === line.at(-1)!.view) {
		const { tell } = first;
		first.tell = undefined;
		tell();
	}
}

/** Returns the view for which everything that the user types from now on is meant. */
export const getReceiver = (): Holder | undefined => line.findLast(({ gone }) => !gone)?.view;

/**
 * Returns the writer of the view for which the input reported by `view` is meant. Returns undefined if that
 * is `view` itself.
 */
export function receiverOf(view: Holder | null): Writer | undefined {
	const receiver = getReceiver();
	return receiver === view ? undefined : receiver?.writer;
}

/** Whether a view has the keyboard, according to the events received so far. */
export const hasKeyboard = (view: Holder): boolean => getHolder()?.view === view;

/**
 * Whether a view was told to take the keyboard, but hasn't reported yet that it has it. Until then, any caret
 * that the view reports wasn't placed by the user.
 */
export const isAwaited = (view: Holder | null): boolean =>
	getHolder()?.view !== view && line.some((place) => place.view === view);

/**
 * Notes that a view is to take the keyboard. Returns whether the view has to be told: a view that already has
 * the keyboard would never answer.
 */
export function ask(view: Holder): boolean {
	const last = line.at(-1);
	if (last?.view === view && !last.isLeaving) return false;
	const place: Place = { view, isAsked: true };
	setLine([...line, place]);
	// A view that refuses the keyboard doesn't report this.
	afterMoments(30, () => setLine(line.filter((one) => one !== place)));
	return true;
}

/**
 * Notes that a view is to give up the keyboard. Returns whether the view has to be told. This is also so
 * while the view is still waiting for the keyboard. But a view that isn't in the line isn't told, because the
 * user may just have tapped it again.
 */
export function dismiss(view: Holder): boolean {
	const place = line.findLast((one) => one.view === view);
	if (place) place.isLeaving = true;
	return Boolean(place);
}

/**
 * Must be called when a view reports that it has the keyboard. `tell` isn't called while other views are
 * about to take the keyboard.
 */
export function gain(view: Holder, tell?: () => void): void {
	if (hasKeyboard(view)) return;
	const asked = line.filter(({ isAsked }) => isAsked);
	const isTapped = !asked.some((place) => place.view === view);
	const own = asked[0]?.view === view ? asked.shift() : undefined;
	setLine([{ ...own, view, isAsked: false, tell }, ...asked]);
	if (asked.length === 0) return;
	// The user has tapped the view, but the phone has yet to carry out earlier commands that give the
	// keyboard to other views. So the view is told to take the keyboard back after them.
	if (isTapped && tell) view.focus();
	// The press that has moved the keyboard was already processed. Its result has to be rendered before
	// further events are processed.
	drawFirst();
}

/**
 * The last change of the places of blocks, for some moments. React Native takes some of them off the screen to add
 * them at their new places, and a text in them loses the keyboard. So it gets the keyboard back.
 */
let move: object | undefined;

/** Must be called when blocks have changed places. */
export function noteMove(): void {
	// In a browser, a text that loses the keyboard afterwards has lost it to a click.
	if (!areEventsLate) return;
	const own = (move = {});
	afterMoments(3, () => {
		if (move === own) move = undefined;
	});
}

/**
 * Must be called when a sheet opens or the user touches the post. A text that loses the keyboard then has lost it to
 * the sheet or to another field, and must not take it back.
 */
export const forgetMove = (): void => void (move = undefined);

/** Whether a text that loses the keyboard now has lost it because blocks have changed places. */
export const isMoving = (): boolean => move !== undefined;

/** Must be called when a view reports that it has lost the keyboard. */
export function lose(view: Holder): void {
	const holder = getHolder();
	setLine(line.filter((place) => place.isAsked || place.view !== view));
	if (isMoving() && holder?.view === view && !holder.isLeaving && !getReceiver()) view.focus();
}

/**
 * Must be called when React removes a view. Until the phone has removed the view too, the user may go on
 * typing in it.
 */
export function leave(view: Holder, native: Parameters<typeof tagOf>[0], own: Listeners): void {
	const places = line.filter((place) => place.view === view);
	if (places.length === 0) return;
	const tag = tagOf(native);
	for (const place of places) {
		place.gone = { tag: tag ?? null, listeners: own };
		place.tell = undefined;
	}
	setLine(tag === undefined ? line.filter((place) => place.view !== view) : line);
}

/** Must be called when another post is opened, because input from removed views isn't meant for that post. */
export const forgetGone = (): void => setLine(line.filter(({ gone }) => !gone));

function hearGone({ eventName, nativeEvent }: RawEvent): void {
	const holder = getHolder();
	if (eventName === 'topFocus') {
		const { target } = nativeEvent;
		const at = line.findIndex(
			({ isAsked, gone }) => isAsked && gone && (!target || gone.tag === target),
		);
		// Ignores a second report about the same focus, which some views send.
		if (at < 0 || holder?.gone) return;
		// The views before this one were removed before the phone could give them the keyboard, so they will
		// never report that they have it.
		line = line.slice(at);
		gain(line[0]!.view);
	} else if (holder?.gone) {
		const event = { nativeEvent, preventDefault() {}, persist() {} };
		const { number = 0 } = nativeEvent;
		if (eventName === 'topBlur') lose(holder.view);
		// Some views report each text that they are sent, even if they don't have the keyboard. The event of a
		// removed view doesn't tell which view sent it. But a number that is higher than that of the last text
		// of this view belongs to a newer view, in which the user hasn't typed. So the event is ignored.
		else if (number <= (holder.view.textNumber ?? number))
			holder.gone.listeners[eventName.replace('top', 'on')]?.(event as never);
	}
}

/** Processes an event of a native view that React has removed. React itself passes such events to nobody. */
function hear(event: RawEvent): void {
	const { eventName, nativeEvent } = event;
	// Ignores events of views that React hasn't removed. The events of a removed view have no `target`,
	// except for those that were sent just before the view was removed.
	if (nativeEvent.target && !line.some(({ gone }) => gone?.tag === nativeEvent.target)) return;
	const isText = eventName === 'topChange' || eventName === 'topSelectionChange';
	onceDrawn(() => hearGone(event), isText ? (nativeEvent as TextReport) : undefined);
}

/**
 * Calls `hearOfIt` whenever the line changes: when another view has the keyboard or is told to take it.
 * Returns a function that ends this.
 */
export function followKeyboard(hearOfIt: () => void): () => void {
	followers.add(hearOfIt);
	return () => void followers.delete(hearOfIt);
}

/** Makes the rich-text view that has the keyboard, or is about to get it, give it up. */
export const blurFocusedInput = (): void => getReceiver()?.blur();
