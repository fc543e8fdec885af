import { type Cost, now, sendToScript } from '../runtime/loop';
import { device } from '../runtime/setup';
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

/** What the views told in this moment, on its way to the script. */
let batch: { readonly at: number; readonly sent: Sent[]; readonly cost?: Cost } | undefined;

/** Adds what the script's work on an event costs. */
function addCost(cost: Cost | undefined, { type, event }: Sent): void {
	if (!cost) return;
	const whole = device.cost?.(type, event) ?? 0;
	const after = Math.round(whole * device.after);
	cost.after += after;
	cost.before += whole - after;
}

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

/**
 * One task brings what all views told in one moment, as it does whenever the script is busy: React draws nothing
 * between those events.
 */
function send(sent: Sent): void {
	if (batch?.at === now()) {
		batch.sent.push(sent);
		addCost(batch.cost, sent);
		return;
	}
	const next = { at: now(), sent: [sent], cost: device.cost && { before: 0, after: 0 } };
	addCost(next.cost, sent);
	batch = next;
	sendToScript(
		() => {
			if (batch === next) batch = undefined;
			next.sent.forEach(deliver);
		},
		true,
		next.cost,
	);
}

/** Sends a view's event. It goes one way: the view neither waits for the script nor hears from it. */
export function emit(view: View, type: string, data: object = {}): void {
	send(createSent(view, type, data, priorities.default));
}

/** Sends the event of something that the user did, which React answers at once. */
export function emitInput(view: View, type: string, data: object = {}): void {
	send(createSent(view, type, data, priorities.discrete));
}
