import { cdp, userEvent } from 'vitest/browser';

export interface Point {
	x: number;
	y: number;
}

/** The part of the browser's DevTools protocol that this module uses. */
interface Protocol {
	send(method: string, parameters: object): Promise<unknown>;
}

/** Converts a point in the test's frame to one in the page around it, to which the browser sends touches. */
function toPage({ x, y }: Point): Point {
	const frame = window.frameElement;
	if (!frame) return { x, y };
	const { left, top, width } = frame.getBoundingClientRect();
	const scale = width / window.innerWidth;
	return { x: left + x * scale, y: top + y * scale };
}

async function send(type: string, points: Point[] = []): Promise<void> {
	await (cdp() as Protocol).send('Input.dispatchTouchEvent', {
		type,
		touchPoints: points.map(toPage),
	});
}

/** Returns the middle of an element or, with an offset, a point relative to its top left corner. */
export function pointOn(element: Element, offset?: Point): Point {
	const { left, top, width, height } = element.getBoundingClientRect();
	return { x: left + (offset?.x ?? width / 2), y: top + (offset?.y ?? height / 2) };
}

export const wait = (time: number): Promise<void> =>
	new Promise((resolve) => setTimeout(resolve, time));

/** A finger that touches the screen. */
export interface Finger {
	/** Moves the finger to a point through several points in between. */
	moveTo(point: Point, steps?: number): Promise<void>;
	lift(): Promise<void>;
	/** Cancels the touch, as the system does if something else takes it over, such as a call. */
	cancel(): Promise<void>;
}

/** Puts a finger on the screen, and leaves it there for `time` milliseconds. */
export async function touch(start: Point, time = 0): Promise<Finger> {
	let { x, y } = start;
	await send('touchStart', [start]);
	await wait(time);
	return {
		async moveTo(end, steps = 5) {
			const from = { x, y };
			for (let step = 1; step <= steps; step++) {
				x = from.x + ((end.x - from.x) * step) / steps;
				y = from.y + ((end.y - from.y) * step) / steps;
				await send('touchMove', [{ x, y }]);
			}
		},
		lift: () => send('touchEnd'),
		cancel: () => send('touchCancel'),
	};
}

/** Touches a point and lifts the finger immediately. */
export async function tap(point: Point): Promise<void> {
	await (await touch(point)).lift();
}

/**
 * Holds the mouse button down on an element until `isDone` settles. Unlike a press with a fixed duration,
 * this can't be too short on a busy machine.
 */
export async function holdUntil(element: Element, isDone: () => Promise<unknown>): Promise<void> {
	element.scrollIntoView({ block: 'nearest', inline: 'nearest' });
	const point = pointOn(element);
	await sendMouse('mousePressed', point);
	await isDone().finally(() => sendMouse('mouseReleased', point));
}

const sendMouse = (type: string, point: Point, options?: object) =>
	(cdp() as Protocol).send('Input.dispatchMouseEvent', {
		type,
		...toPage(point),
		button: 'left',
		clickCount: 1,
		...options,
	});

/** How long people hold the mouse button down. Much can happen meanwhile: a list opens, or the page is drawn anew. */
const PRESS = 100;

/** Clicks a point, also several times in a row or with the Shift key. */
export async function clickPoint(point: Point, times = 1, withShift = false): Promise<void> {
	for (let clickCount = 1; clickCount <= times; clickCount++) {
		const options = { clickCount, modifiers: withShift ? 8 : 0 };
		await sendMouse('mousePressed', point, options);
		await wait(PRESS);
		await sendMouse('mouseReleased', point, options);
	}
}

/** Opens a list by the mouse, and chooses from it by keys. */
export async function chooseFromList(list: Element, keys: string): Promise<void> {
	list.scrollIntoView({ block: 'nearest' });
	// The list is open before the button is let go. The page then gets no click, but only the test's mouse clicks on.
	const stop = (event: Event) => event.stopImmediatePropagation();
	addEventListener('click', stop, { capture: true, once: true });
	await clickPoint(pointOn(list));
	await userEvent.keyboard(keys);
}

/** Selects what lies between two points, as one does by moving the mouse with its button held down. */
export async function sweep(start: Point, end: Point): Promise<void> {
	await sendMouse('mousePressed', start);
	await sendMouse('mouseMoved', end, { buttons: 1 });
	await sendMouse('mouseReleased', end);
}
