/** Translates styles, in the form in which native views receive them, to CSS. */
import type { Props } from '../fabric/view';
import { device } from '../runtime/setup';

/** Translates a colour, whose highest byte is its opacity. */
export function toColor(color: unknown): string {
	const byte = (shift: number) => (Number(color) >>> shift) & 255;
	return `rgb(${byte(16)} ${byte(8)} ${byte(0)} / ${byte(24) / 255})`;
}

/** Swaps left and right in a name or a value, as phones do in right-to-left languages. */
const mirror = (text: string) =>
	device.isRTL ? text.replace(/left|right/i, (side) => SIDES[side]!) : text;

const SIDES: Record<string, string> = {
	left: 'right',
	right: 'left',
	Left: 'Right',
	Right: 'Left',
};

const toRule = (name: string) =>
	mirror(name)
		.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)
		.replace(/^border-(start|end)/, 'border-inline-$1');

function toValue(name: string, value: unknown): unknown {
	if (name === 'textAlign') return mirror(`${value}`);
	if (typeof value !== 'number' || /^(opacity|zIndex|fontWeight|scale)/.test(name)) return value;
	return /color$/i.test(name) ? toColor(value) : `${value}px`;
}

/** Translates the styles whose names match `wanted`. */
export const toCss = (props: Props, wanted: RegExp): string =>
	Object.keys(props)
		.filter((name) => wanted.test(name) && props[name] != null)
		// The styles of one side come last, because they have priority over those of all sides.
		.sort((a, b) => a.length - b.length)
		.map((name) => `${toRule(name)}:${toValue(name, props[name])}`)
		.join(';');

/** Translates the steps of a transform, such as `{ translateY: 8 }`. */
export function toTransform(steps: unknown): string {
	if (!Array.isArray(steps)) return '';
	const functions = (steps as Props[]).flatMap((step) =>
		Object.entries(step).map(([name, value]) => `${name}(${toValue(name, value)})`),
	);
	return `transform:${functions.join(' ')}`;
}
