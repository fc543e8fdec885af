/** Finds the views on the screen. */
import { screen } from '../fabric/tree';
import { lettersOf, type View } from '../fabric/view';
import { isIOS } from '../runtime/setup';
import { type Field, fieldOf } from '../views/marquet';
import { isScrollView } from '../views/scroll-view';

/** The whole label, test id or text of a view, or a pattern that matches it. */
export type Name = string | RegExp;

export const matches = (name: Name, text: unknown): boolean =>
	typeof text === 'string' && (typeof name === 'string' ? name === text : name.test(text));

export const isShown = ({ props, isModal }: View): boolean =>
	props.display !== 'none' && !(isModal && props.visible === false);

/** Whether a view and all that is in it are hidden from screen readers. */
export function isHidden(view: View): boolean {
	const { accessibilityElementsHidden, importantForAccessibility, opacity } = view.props;
	return (
		!isShown(view) ||
		opacity === 0 ||
		(isIOS
			? accessibilityElementsHidden === true
			: importantForAccessibility === 'no-hide-descendants')
	);
}

/** Returns all views in the order of the tree, including those that are scrolled out of sight. */
export function views(from = screen): View[] {
	const found: View[] = [];
	// A loop instead of recursion, because a post may be nested more deeply than the engine's stack allows.
	const rest = [from];
	for (let view = rest.pop(); view; view = rest.pop()) {
		if (!isShown(view)) continue;
		found.push(view);
		rest.push(...[...view.children].reverse());
	}
	return found;
}

/** The native views that show something. All others arrange or frame them. */
const CONTENT = /Text|Marquet|Image|SvgView|WebView|Video|Switch|Slider/;

/** Returns the text in a view, or undefined if it isn't one for text. */
export function textOf(view: View): string | undefined {
	if (view.name === 'Marquet') return fieldOf(view).text;
	return view.isText ? lettersOf(view.node!) : undefined;
}

/** Returns the text that a view shows: its own or, if it is empty, its placeholder. */
export function wordsOf(view: View): string | undefined {
	const text = textOf(view);
	return text === undefined || text.trim() ? text : String(view.props.placeholder ?? '');
}

/**
 * Returns the views that show something. Views that their styles make invisible are left out, and pages that
 * aren't open, such as a second tab. They are hidden from screen readers, and no view around them speaks for
 * them.
 */
export function contents(top: View): View[] {
	const found: View[] = [];
	// A loop for the same reason as in `views`.
	const rest = [{ view: top, isSpokenFor: false }];
	for (let next = rest.pop(); next; next = rest.pop()) {
		const { view } = next;
		const { opacity, width, height, accessible } = view.props;
		if (!isShown(view) || opacity === 0 || width === 0 || height === 0) continue;
		if (!next.isSpokenFor && isHidden(view)) continue;
		if (CONTENT.test(view.name)) {
			if (wordsOf(view) !== '') found.push(view);
			continue;
		}
		const isSpokenFor = next.isSpokenFor || accessible === true;
		rest.push(...view.children.map((child) => ({ view: child, isSpokenFor })).reverse());
	}
	return found;
}

/**
 * Returns the views around a view, from the inside out, up to the content of the nearest scroll view or to the
 * edge of the window.
 */
export function surroundings(view: View): View[] {
	const around: View[] = [];
	for (let at = view.parent; at && !at.isModal && !isScrollView(at); at = at.parent)
		around.push(at);
	return around;
}

function namesOf(view: View): unknown[] {
	const { accessibilityLabel, testID, placeholder } = view.props;
	return [accessibilityLabel, testID, placeholder, view.isText && lettersOf(view.node!)];
}

export function findAll(name: Name, within?: View): View[] {
	return views(within).filter((view) => namesOf(view).some((text) => matches(name, text)));
}

/**
 * Returns the last view with this name, as the views of a sheet come after those that it covers. Throws if
 * there is none.
 */
export function find(name: Name, within?: View): View {
	const view = findAll(name, within).at(-1);
	if (!view) throw new Error(`Nothing is called ${name} in:\n${outline(within)}`);
	return view;
}

/** Returns the rich texts on the screen. The first one is the post's title. */
export const fields = (): Field[] =>
	views()
		.filter(({ name }) => name === 'Marquet')
		.map(fieldOf)
		.filter(({ isOnScreen }) => isOnScreen);

/** Returns the rich text that shows `text`. Throws if there is none. */
export function field(text: Name): Field {
	const found = fields().find((one) => matches(text, one.text));
	if (!found) throw new Error(`No field shows ${text} in:\n${outline()}`);
	return found;
}

/** Describes a view's position and size in the window. */
function placeOf({ frame }: View): string {
	const [x, y, width, height] = (['x', 'y', 'width', 'height'] as const).map((side) =>
		Math.round(frame[side]),
	);
	return `${x},${y} ${width}×${height}`;
}

/** Describes a view by its words, label or type, its place, and the components that rendered it. */
export const describe = (view: View): string =>
	`${JSON.stringify(wordsOf(view) ?? view.props.accessibilityLabel) ?? view.name} at ${placeOf(view)} (${view.owners})`;

/** Describes the screen for `log`: each view that has a name, with its position and size. */
export function outline(from = screen): string {
	const lines = views(from).flatMap((view) => {
		const names = [...namesOf(view), view.name === 'Marquet' && fieldOf(view).html].filter(Boolean);
		if (names.length === 0) return [];
		const texts = names.map((text) => JSON.stringify(String(text).slice(0, 70)));
		return [`${view.name} ${placeOf(view)} ${texts.join(' ')}`];
	});
	return lines.join('\n');
}

/** Differences of up to this many points come from rounding. */
export const SLACK = 2;
