/**
 * React Native doesn't put a view on the screen that only arranges others: their next ancestor holds them
 * there. So such a view takes no touches. When the properties that decide about this change, the views inside
 * are taken off the screen and added to another view. The same happens to views whose order changes.
 *
 * The rules are those of React Native's `ViewShadowNode::initialize`.
 */
import { isIOS } from '../runtime/setup';
import type { Props, View } from './view';

type Test = (value: unknown, props: Props) => boolean;

const isSet: Test = (value) => (Array.isArray(value) ? value.length > 0 : Boolean(value));
const isSeen: Test = (color) => Number(color) >>> 24 > 0;
const isNot =
	(...usual: unknown[]): Test =>
	(value) =>
		!usual.includes(value);

/** The properties with which a view holds the views inside it on the screen. Each tells which values do so. */
const HOLDING: Record<string, Test> = {
	accessibilityElementsHidden: isSet,
	accessibilityViewIsModal: isSet,
	accessible: isSet,
	collapsable: isNot(true),
	cursor: isNot('auto'),
	display: (value) => value === 'none',
	filter: isSet,
	importantForAccessibility: isNot('auto'),
	isolation: isNot('auto'),
	mixBlendMode: isNot('normal'),
	nativeID: isSet,
	opacity: isNot(1),
	overflow: isNot('visible'),
	pointerEvents: isNot('auto', 'box-none'),
	removeClippedSubviews: isSet,
	shadowColor: isSeen,
	transform: isSet,
	zIndex: (_, { position }) => position !== 'static',
	...(!isIOS && { elevation: isSet }),
};

/** Matches the handlers with which a view holds the views inside it too. */
const TOUCH = /^on(Click|Pointer(?!Cancel)|Responder|ShouldBlock|(Move|Start)ShouldSet|Touch)/;

/** The properties that put only the view itself on the screen. The views inside it lie beside it there. */
const SHOWING: Record<string, Test> = {
	backgroundColor: isSeen,
	boxShadow: isSet,
	experimental_backgroundImage: isSet,
	outlineWidth: isSet,
	testID: isSet,
	...(!isIOS && {
		focusable: isSet,
		hasTVPreferredFocus: isSet,
		nativeBackgroundAndroid: isSet,
		nativeForegroundAndroid: isSet,
		needsOffscreenAlphaCompositing: isSet,
		renderToHardwareTextureAndroid: isSet,
		screenReaderFocusable: isSet,
	}),
};

/** Matches the widths of borders, which do the same even if they are 0. */
const BORDER = /^border\w*Width$/;

const hasOne = (props: Props, tests: Record<string, Test>, others: RegExp): boolean =>
	Object.keys(props).some((name) => {
		const value = props[name];
		if (value == null) return false;
		return tests[name] ? tests[name](value, props) : value !== false && others.test(name);
	});

const holdsViews = ({ name, parent }: View, props: Props): boolean =>
	name !== 'RCTView' ||
	// The gesture package puts each child of its view on the screen.
	parent?.name === 'RNGestureHandlerDetector' ||
	hasOne(props, HOLDING, TOUCH);

/** Returns the views that a view holds on the screen. A later one is drawn over an earlier one. */
export function heldBy(view: View): View[] {
	const held: View[] = [];
	const collect = ({ children }: View) => {
		for (const child of children) {
			const isHolding = holdsViews(child, child.props);
			if (isHolding || hasOne(child.props, SHOWING, BORDER)) held.push(child);
			if (!isHolding) collect(child);
		}
	};
	if (holdsViews(view, view.props)) collect(view);
	return held;
}

/** Whether a view that gets new properties begins or ceases to hold the views inside it. */
export const changesHold = (view: View, before: Props, now: Props): boolean =>
	holdsViews(view, before) !== holdsViews(view, now);

/** Returns the views that React Native adds anew because their order has changed. `kept` has the former order. */
export function listMoved(kept: readonly View[], children: readonly View[]): View[] {
	const added = new Set<View>();
	let now = 0;
	return kept.filter((child) => {
		while (child !== children[now] && !added.has(child)) added.add(children[now++]!);
		if (added.has(child)) return true;
		now++;
		return false;
	});
}
