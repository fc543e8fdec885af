/**
 * Who has the keyboard, and for whom a stroke is. Views get it in the order in which they were told to take it, and
 * tell of that in the same order: so they stand in one line. Whatever any of them reports is for the last.
 */
import type { NativeSyntheticEvent } from 'react-native';
import type { RawEvent } from 'react-native/Libraries/Core/RawEventEmitter';
import { hearAll, tagOf } from './all-events';
import type { Writer } from './contract';
import { type TextReport, drawFirst, onceDrawn } from './drawing';

export type * from './contract';
export { drawFirst, onceDrawn };

/** A view that can have the keyboard. */
export interface Holder {
	/** Writes for it what another view told of. */
	readonly writer?: Writer;
	/** The text that the view was given last. */
	readonly given?: string;
	focus(): void;
	blur(): void;
}

/** What hears of a view's text, by the property's name. */
export type Listeners = Readonly<Record<string, (event: NativeSyntheticEvent<never>) => void>>;

interface Place {
	readonly view: Holder;
	/** It was told to take the keyboard, and hasn't said that it has it. */
	readonly isAsked?: boolean;
	/** It was told to let go after that. */
	isLeaving?: boolean;
	/** React has taken the view away, and the phone has yet to do so: then it tells nobody but these. */
	gone?: { readonly tag: number | null; readonly listeners: Listeners };
	/** Tells the view's owner that it has the keyboard, once no other is to take it. */
	tell?: () => void;
}

/** No event tells that a view has refused the keyboard. A script that was free so often would have heard its answer. */
const MOMENTS = 30;
const MOMENT = 100;

/** First who has the keyboard, if any; then those who were told to take it, in this order. */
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

/** The view that all that is typed from now on is for. */
export const getReceiver = (): Holder | undefined => line.findLast(({ gone }) => !gone)?.view;

/** Who writes what `view` tells of, if not its own field. */
export function receiverOf(view: Holder | null): Writer | undefined {
	const receiver = getReceiver();
	return receiver === view ? undefined : receiver?.writer;
}

/** Whether a view has the keyboard, as far as it told. */
export const hasKeyboard = (view: Holder): boolean => getHolder()?.view === view;

/** Whether it was told to take the keyboard, and hasn't said so: until then, its caret is moved by no hand. */
export const isAwaited = (view: Holder | null): boolean =>
	getHolder()?.view !== view && line.some((place) => place.view === view);

/** Whether the view has to be told to take the keyboard. Who has it gives no answer, and so isn't told again. */
export function ask(view: Holder): boolean {
	const last = line.at(-1);
	if (last?.view === view && !last.isLeaving) return false;
	const place: Place = { view, isAsked: true };
	const listen = (moments: number) => {
		if (moments > 0) setTimeout(listen, MOMENT, moments - 1);
		else setLine(line.filter((one) => one !== place));
	};
	setLine([...line, place]);
	listen(MOMENTS);
	return true;
}

/**
 * Whether the view has to be told to let go of the keyboard, which it may not even have yet. One that isn't in the line
 * may just have been tapped again.
 */
export function dismiss(view: Holder): boolean {
	const place = line.findLast((one) => one.view === view);
	if (place) place.isLeaving = true;
	return Boolean(place);
}

/** It says that it has the keyboard. Nobody hears of that while others are to take it from there. */
export function gain(view: Holder, tell?: () => void): void {
	if (hasKeyboard(view)) return;
	const asked = line.filter(({ isAsked }) => isAsked);
	const isTapped = !asked.some((place) => place.view === view);
	const own = asked[0]?.view === view ? asked.shift() : undefined;
	setLine([{ ...own, view, isAsked: false, tell }, ...asked]);
	if (asked.length === 0) return;
	// The phone has yet to carry out what it was told before the tap, which takes the keyboard away.
	if (isTapped && tell) view.focus();
	// The press that led here is heard of by now.
	drawFirst();
}

/** It says that it has lost the keyboard. */
export const lose = (view: Holder): void =>
	setLine(line.filter((place) => place.isAsked || place.view !== view));

/** React takes the view away. People go on typing into it until the phone has done so too. */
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

/** What is typed from now on is for another post. */
export const forgetGone = (): void => setLine(line.filter(({ gone }) => !gone));

function hearGone({ eventName, nativeEvent }: RawEvent): void {
	const holder = getHolder();
	if (eventName === 'topFocus') {
		const { target } = nativeEvent;
		const at = line.findIndex(
			({ isAsked, gone }) => isAsked && gone && (!target || gone.tag === target),
		);
		// Some views tell of their focus twice.
		if (at < 0 || holder?.gone) return;
		// Those before it went before the phone could give them the keyboard, and tell nothing.
		line = line.slice(at);
		gain(line[0]!.view);
	} else if (holder?.gone) {
		const event = { nativeEvent, preventDefault() {}, persist() {} };
		const { text } = nativeEvent;
		const isOfOther = ({ view }: Place) =>
			text !== undefined && view !== holder.view && view.given === text;
		if (eventName === 'topBlur') lose(holder.view);
		// Some views report each text that they are given, even before they have the keyboard. Nobody has typed that.
		else if (!line.some(isOfOther))
			holder.gone.listeners[eventName.replace('top', 'on')]?.(event as never);
	}
}

/** React passes to nobody what a view tells that it has taken away. */
function hear(event: RawEvent): void {
	const { eventName, nativeEvent } = event;
	// Such a view has no number any more, save in what it told just before.
	if (nativeEvent.target && !line.some(({ gone }) => gone?.tag === nativeEvent.target)) return;
	const isText = eventName === 'topChange' || eventName === 'topSelectionChange';
	onceDrawn(() => hearGone(event), isText ? (nativeEvent as TextReport) : undefined);
}

/** Hears whenever another view has the keyboard, or is to have it. */
export function followKeyboard(hearOfIt: () => void): () => void {
	followers.add(hearOfIt);
	return () => void followers.delete(hearOfIt);
}

/** Takes the focus away from whichever rich-text view holds it. */
export const blurFocusedInput = (): void => getReceiver()?.blur();
