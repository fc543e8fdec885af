import { cdp } from 'vitest/browser';

export interface Point {
	x: number;
	y: number;
}

/** What of the browser's own protocol the tests use. */
interface Protocol {
	send(method: string, parameters: object): Promise<unknown>;
}

/** The tests run in a frame of the page to which the browser gives touches. */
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

/** The middle of an element, or the point that is so far from its top left corner. */
export function pointOn(element: Element, offset?: Point): Point {
	const { left, top, width, height } = element.getBoundingClientRect();
	return { x: left + (offset?.x ?? width / 2), y: top + (offset?.y ?? height / 2) };
}

export const wait = (time: number): Promise<void> =>
	new Promise((resolve) => setTimeout(resolve, time));

/** A finger on the screen. */
export interface Finger {
	/** Moves there as a finger does: through points between. */
	moveTo(point: Point, steps?: number): Promise<void>;
	lift(): Promise<void>;
	/** What the system does when something else takes the touch, such as a call. */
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

/** Touches a place and lets go at once. */
export async function tap(point: Point): Promise<void> {
	await (await touch(point)).lift();
}

/** Holds the mouse down on an element until `isDone` settles: a long press that no busy machine cuts short. */
export async function holdUntil(element: Element, isDone: () => Promise<unknown>): Promise<void> {
	element.scrollIntoView({ block: 'nearest', inline: 'nearest' });
	const mouse = { ...toPage(pointOn(element)), button: 'left', clickCount: 1 };
	const sendMouse = (type: string) =>
		(cdp() as Protocol).send('Input.dispatchMouseEvent', { type, ...mouse });
	await sendMouse('mousePressed');
	await isDone().finally(() => sendMouse('mouseReleased'));
}
