/** A user who can't see the screen and relies on the screen reader. */
import { emitInput } from '../fabric/events';
import { screen } from '../fabric/tree';
import { lettersOf, type View } from '../fabric/view';
import { switchScreenReader, told } from '../modules/screen-reader';
import { wait } from '../runtime/loop';
import { isIOS } from '../runtime/setup';
import { fieldOf } from '../views/marquet';
import { sheets } from '../views/modal';
import { isHidden, matches, type Name, views } from './look';
import { tap } from './touch';

interface State {
	selected?: boolean;
	disabled?: boolean;
	checked?: boolean;
	expanded?: boolean;
	busy?: boolean;
}

/** The roles that the screen reader adds to the name of a view. */
const ROLES = /^(button|link|header|heading|switch|search|adjustable|checkbox|radio|tab)$/;

export const isField = ({ name }: View) => name === 'Marquet' || name.includes('TextInput');

/** Returns the texts and labels inside a view. The screen reader joins them if the view itself has no label. */
function wordsIn(view: View): string[] {
	if (isHidden(view)) return [];
	const { accessibilityLabel } = view.props;
	if (accessibilityLabel) return [String(accessibilityLabel)];
	if (view.isText) return [lettersOf(view.node!)].filter(Boolean);
	return view.children.filter((child) => isIOS || !child.props.accessible).flatMap(wordsIn);
}

/** Returns what the screen reader says when it reaches a view: name, value, role and state. */
export function sayingOf(view: View): string {
	const {
		accessibilityLabel,
		accessibilityValue,
		placeholder,
		accessibilityState,
		role,
		accessibilityRole,
	} = view.props;
	const { selected, disabled, checked, expanded, busy } = (accessibilityState ?? {}) as State;
	const value = (accessibilityValue as { text?: string } | undefined)?.text;
	const kind = String(role ?? accessibilityRole);
	const words = isField(view)
		? [
				accessibilityLabel ?? placeholder,
				view.name === 'Marquet' ? fieldOf(view).text : lettersOf(view.node!),
			]
		: [wordsIn(view).join(', ')];
	return [
		...words,
		value,
		ROLES.test(kind) && kind,
		isField(view) && 'field',
		selected && 'selected',
		disabled && 'dimmed',
		busy && 'busy',
		checked !== undefined && (checked ? 'on' : 'off'),
		expanded !== undefined && (expanded ? 'expanded' : 'collapsed'),
	]
		.filter(Boolean)
		.join(', ');
}

/**
 * Returns the views at which the screen reader stops, in order. On iOS, nothing inside such a view can be
 * reached.
 */
function stopsIn(view: View, isSpokenFor = false): View[] {
	if (isHidden(view)) return [];
	// On Android, a text is read separately unless a view around it has already said it.
	const isSilent = !isIOS && view.props.importantForAccessibility === 'no';
	const isStop =
		(!isSilent && (view.props.accessible === true || isField(view))) ||
		(view.isText && !isSpokenFor && wordsIn(view).length > 0);
	if (isStop && (isIOS || view.isText)) return [view];
	const modal = isIOS && view.children.find(({ props }) => props.accessibilityViewIsModal);
	const inner = modal ? [modal] : view.children;
	return [
		...(isStop ? [view] : []),
		...inner.flatMap((child) => stopsIn(child, isSpokenFor || isStop)),
	];
}

export const stops = (): View[] => stopsIn(sheets().at(-1) ?? screen);

/** Turns the screen reader on, until the scenario ends. */
export const listen = () => switchScreenReader(true);

/**
 * Returns what the screen reader says at each stop on the topmost sheet, or on the screen if no sheet is
 * open.
 */
export const reading = (): string[] => stops().map(sayingOf);

/**
 * Returns what the screen reader has said by itself since the last call: announcements, and the views to
 * which it was moved.
 */
export const heard = (): string[] =>
	told.splice(0).map((one) => (typeof one === 'string' ? one : sayingOf(one)));

/**
 * Double-taps the view at which the screen reader says `saying`, or performs the view's accessibility action
 * `offer`. Throws if there is no such view or action.
 */
export async function choose(saying: Name, offer?: string): Promise<void> {
	const view = stops().find((stop) => matches(saying, sayingOf(stop)));
	if (!view) throw new Error(`Nothing says ${saying} in:\n${reading().join('\n')}`);
	const actions = (view.props.accessibilityActions ?? []) as { name: string; label?: string }[];
	const action = actions.find(({ name, label = name }) =>
		// Android takes this action for a double tap. iOS has an event of its own.
		offer ? label === offer : !isIOS && name === 'activate',
	);
	// On iOS, a swipe changes any adjustable view.
	const isSwipe =
		isIOS && /^(in|de)crement$/.test(offer ?? '') && view.props.accessibilityRole === 'adjustable';
	if (action || isSwipe) {
		emitInput(view, 'topAccessibilityAction', { actionName: action?.name ?? offer });
	} else if (offer) {
		throw new Error(`${saying} doesn't offer ${offer}.`);
	} else if (isIOS && view.props.onAccessibilityTap) {
		emitInput(view, 'topAccessibilityTap');
	} else {
		// The screen reader touches the middle of any other view.
		return tap(view);
	}
	await wait(900);
}

/** Closes the sheet with the gesture that every screen reader has for it. */
export async function escape(): Promise<void> {
	const sheet = sheets().at(-1);
	if (!sheet) throw new Error('No sheet is open.');
	if (isIOS) {
		const content = views(sheet).find(({ props }) => props.accessibilityViewIsModal);
		emitInput(content!, 'topAccessibilityEscape');
	} else {
		emitInput(sheet, 'topRequestClose');
	}
	await wait(900);
}
