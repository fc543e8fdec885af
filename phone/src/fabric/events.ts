import { sendToScript } from '../runtime/loop';
import type { Fiber, Props, View } from './view';

type Handler = (fiber: Fiber | undefined, type: string, event: Props) => void;

export const priorities = { default: 0, discrete: 1 };

let handler: Handler | undefined;
let priority = priorities.default;

/** Hear each event on the UI thread, before the script does. */
export const eventObservers: ((view: View, type: string, event: Props) => void)[] = [];

export const registerEventHandler = (own: Handler): void => void (handler = own);

export const currentEventPriority = (): number => priority;

/** Sends a view's event. It goes one way: the view neither waits for the script nor hears from it. */
export function emit(
	view: View,
	type: string,
	data: object = {},
	level = priorities.default,
): void {
	// From the commit on that takes a view away, its events name none, and reach none of its handlers.
	const event: Props = view.isGone ? { ...data } : { target: view.tag, ...data };
	for (const observer of eventObservers) observer(view, type, event);
	sendToScript(() => {
		if (view.isGone && type === 'topLayout') return;
		priority = level;
		try {
			handler?.(view.isGone ? undefined : view.fiber, type, event);
		} finally {
			priority = priorities.default;
		}
	});
}

/** Sends the event of something that the user did, which React answers at once. */
export function emitInput(view: View, type: string, data?: object): void {
	emit(view, type, data, priorities.discrete);
}
