import { now, sendToScript } from '../runtime/loop';
import type { Fiber, Props, View } from './view';

type Handler = (fiber: Fiber | undefined, type: string, event: Props) => void;

export const priorities = { default: 0, discrete: 1 };

let handler: Handler | undefined;
let priority = priorities.default;

/** Hear each event on the UI thread, before the script does. */
export const eventObservers: ((view: View, type: string, event: Props) => void)[] = [];

export const registerEventHandler = (own: Handler): void => void (handler = own);

export const currentEventPriority = (): number => priority;

interface Sent {
	view: View;
	type: string;
	event: Props;
	level: number;
}

/** What was done in one view in this moment, on its way to the script. */
let batch: { readonly view: View; readonly at: number; readonly sent: Sent[] } | undefined;

function deliver({ view, type, event, level }: Sent): void {
	if (view.isGone && type === 'topLayout') return;
	priority = level;
	try {
		handler?.(view.isGone ? undefined : view.fiber, type, event);
	} finally {
		priority = priorities.default;
	}
}

function createSent(view: View, type: string, data: object, level: number): Sent {
	// From the commit on that takes a view away, its events name none, and reach none of its handlers.
	const event: Props = view.isGone ? { ...data } : { target: view.tag, ...data };
	for (const observer of eventObservers) observer(view, type, event);
	return { view, type, event, level };
}

/** Sends a view's event. It goes one way: the view neither waits for the script nor hears from it. */
export function emit(view: View, type: string, data: object = {}): void {
	const sent = createSent(view, type, data, priorities.default);
	sendToScript(() => deliver(sent));
}

/**
 * Sends the event of something that the user did, which React answers at once. What is done in one moment comes in one
 * task, as it does whenever the script is busy: React draws nothing between those events.
 */
export function emitInput(view: View, type: string, data: object = {}): void {
	const sent = createSent(view, type, data, priorities.discrete);
	if (batch?.view === view && batch.at === now()) {
		batch.sent.push(sent);
		return;
	}
	const next = { view, at: now(), sent: [sent] };
	batch = next;
	sendToScript(() => {
		if (batch === next) batch = undefined;
		next.sent.forEach(deliver);
	});
}
