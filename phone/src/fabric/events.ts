import { type Cost, now, sendToScript } from '../runtime/loop';
import { device } from '../runtime/setup';
import type { Fiber, Props, View } from './view';

type Handler = (fiber: Fiber | undefined, type: string, event: Props) => void;

export const priorities = { default: 0, discrete: 1 };

let handler: Handler | undefined;
let priority = priorities.default;

/** Functions that are called with each event on the UI thread, before the script receives it. */
export const eventObservers: ((view: View, type: string, event: Props) => void)[] = [];

export const registerEventHandler = (own: Handler): void => void (handler = own);

export const currentEventPriority = (): number => priority;

interface Sent {
	view: View;
	type: string;
	event: Props;
	level: number;
}

/** The events that views have sent at the current moment, on their way to the script. */
let batch: { readonly at: number; readonly sent: Sent[]; readonly cost?: Cost } | undefined;

/** Adds the time that the script needs for an event. */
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
	// After the commit that removes a view, its events have no target, so they reach none of its handlers.
	const event: Props = view.isGone ? { ...data } : { target: view.tag, ...data };
	for (const observer of eventObservers) observer(view, type, event);
	return { view, type, event, level };
}

/**
 * Sends an event to the script. All events of one moment arrive in one task, as they do whenever the script
 * is busy, so React doesn't render between them.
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

/** Sends an event of a view. Events go one way: the view doesn't wait for the script and gets no answer. */
export function emit(view: View, type: string, data: object = {}): void {
	send(createSent(view, type, data, priorities.default));
}

/** Sends an event that the user caused. React renders its result immediately. */
export function emitInput(view: View, type: string, data: object = {}): void {
	send(createSent(view, type, data, priorities.discrete));
}
