/**
 * Computes the positions of views with React Native's own layout engine. Only the sizes of texts are
 * estimated.
 */
import type YogaLayout from 'yoga-layout';
import type { Node as YogaNode } from 'yoga-layout';
import { fault } from '../runtime/report';
import { device, scope } from '../runtime/setup';
import { emit } from './events';
import { lineHeightOf, linesOf } from './letters';
import { behaviours, lettersOf, type Props, type Size, type View } from './view';

const Yoga = scope.Yoga as typeof YogaLayout;

const config = Yoga.Config.create();
config.setErrata(Yoga.ERRATA_ALL);

type Setter = (node: YogaNode, value: never) => void;

const call = (node: YogaNode, setter: string, ...values: unknown[]): void =>
	Reflect.get(node, setter).apply(node, values);

/**
 * Creates the setter of a style whose values are keywords. Each keyword has a constant in the engine's
 * `group`.
 */
const choice =
	(setter: keyof YogaNode, group: string, initial: string): Setter =>
	(node, word: string = initial) => {
		const name = word.replace('nowrap', 'no-wrap').replace(/-/g, '_').toUpperCase();
		const constant: unknown = Reflect.get(Yoga, `${group}_${name}`);
		if (constant === undefined) throw new RangeError(word);
		call(node, setter, constant);
	};

const setters: Record<string, Setter> = {
	flexDirection: choice('setFlexDirection', 'FLEX_DIRECTION', 'column'),
	justifyContent: choice('setJustifyContent', 'JUSTIFY', 'flex-start'),
	alignItems: choice('setAlignItems', 'ALIGN', 'stretch'),
	alignSelf: choice('setAlignSelf', 'ALIGN', 'auto'),
	alignContent: choice('setAlignContent', 'ALIGN', 'flex-start'),
	flexWrap: choice('setFlexWrap', 'WRAP', 'nowrap'),
	position: choice('setPositionType', 'POSITION_TYPE', 'relative'),
	overflow: choice('setOverflow', 'OVERFLOW', 'visible'),
	display: choice('setDisplay', 'DISPLAY', 'flex'),
	direction: choice('setDirection', 'DIRECTION', 'inherit'),
	gap: (node, value) => node.setGap(Yoga.GUTTER_ALL, value),
	columnGap: (node, value) => node.setGap(Yoga.GUTTER_COLUMN, value),
	rowGap: (node, value) => node.setGap(Yoga.GUTTER_ROW, value),
	width: (node, value) => node.setWidth(value ?? 'auto'),
	height: (node, value) => node.setHeight(value ?? 'auto'),
	flexBasis: (node, value) => node.setFlexBasis(value ?? 'auto'),
	minWidth: (node, value) => node.setMinWidth(value),
	minHeight: (node, value) => node.setMinHeight(value),
	maxWidth: (node, value) => node.setMaxWidth(value),
	maxHeight: (node, value) => node.setMaxHeight(value),
	flex: (node, value) => node.setFlex(value),
	flexGrow: (node, value) => node.setFlexGrow(value),
	flexShrink: (node, value) => node.setFlexShrink(value),
	aspectRatio: (node, value) => node.setAspectRatio(value),
};

const EDGES = {
	'': Yoga.EDGE_ALL,
	Left: Yoga.EDGE_LEFT,
	Top: Yoga.EDGE_TOP,
	Right: Yoga.EDGE_RIGHT,
	Bottom: Yoga.EDGE_BOTTOM,
	Start: Yoga.EDGE_START,
	End: Yoga.EDGE_END,
	Horizontal: Yoga.EDGE_HORIZONTAL,
	Vertical: Yoga.EDGE_VERTICAL,
	Inline: Yoga.EDGE_HORIZONTAL,
	InlineStart: Yoga.EDGE_START,
	InlineEnd: Yoga.EDGE_END,
	Block: Yoga.EDGE_VERTICAL,
	BlockStart: Yoga.EDGE_TOP,
	BlockEnd: Yoga.EDGE_BOTTOM,
};

/** In right-to-left languages, phones take left for the start of a line, and right for its end. */
const MIRRORED = { ...EDGES, Left: Yoga.EDGE_START, Right: Yoga.EDGE_END };

for (const side of Object.keys(EDGES) as (keyof typeof EDGES)[]) {
	const edge = () => (device.isRTL ? MIRRORED : EDGES)[side];
	const inset: Setter = (node, value) => node.setPosition(edge(), value);
	setters[`margin${side}`] = (node, value) => node.setMargin(edge(), value);
	setters[`padding${side}`] = (node, value) => node.setPadding(edge(), value);
	setters[`border${side}Width`] = (node, value) => node.setBorder(edge(), value ?? NaN);
	setters[`inset${side}`] = inset;
	if (/^(Left|Top|Right|Bottom|Start|End)$/.test(side)) setters[side.toLowerCase()] = inset;
}

/** Matches a length with a CSS unit, or a CSS function. */
const CSS_VALUE = /^-?[\d.]+[a-z]+$|\(/;

/** Passes the styles that differ from `before` to the layout engine. */
export function restyle(view: View, props: Props, before?: Props): void {
	for (const [name, value] of Object.entries(props)) {
		const set = setters[name];
		if (!set || !view.yoga || before?.[name] === value) continue;
		try {
			if (typeof value === 'string' && CSS_VALUE.test(value)) throw new RangeError(value);
			set(view.yoga, (value ?? undefined) as never);
		} catch {
			fault(`Layout takes no ${name}: ${JSON.stringify(value)} (${view.owners})`);
		}
	}
}

/** Estimates the size of a text from the widths of its letters. */
export function sizeOfText(text: string, props: Props, room: number): Size {
	const lines = linesOf(text, props, room);
	const shown = Math.min(lines.length, Number(props.numberOfLines) || Infinity);
	const widest = lines.reduce((width, line) => Math.max(width, line));
	// Without rounding up to whole pixels, the layout could leave a text less room than it needs.
	const pixels = device.pixelsPerPoint || 3;
	return { width: Math.ceil(pixels * widest) / pixels, height: shown * lineHeightOf(props) };
}

export function createLayoutNode(view: View): YogaNode {
	const node = Yoga.Node.create(config);
	if (view.isText) {
		const shown = () => lettersOf(view.node!) || String(view.props.placeholder ?? '');
		node.setMeasureFunc((width) => sizeOfText(shown(), view.props, width));
	} else if (view.name.includes('Switch')) {
		node.setMeasureFunc(() => ({ width: 51, height: 31 }));
	} else if (view.name.includes('Slider')) {
		node.setMeasureFunc(() => ({ width: 48, height: 20 }));
	} else if (view.name === 'RNGestureHandlerDetector') {
		node.setDisplay(Yoga.DISPLAY_CONTENTS);
	} else if (view.isModal) {
		node.setWidth(device.width);
		node.setHeight(device.height);
	}
	return node;
}

function takeLayout(view: View): void {
	const { yoga, box: before } = view;
	if (!yoga || (!yoga.hasNewLayout() && yoga.getDisplay() !== Yoga.DISPLAY_CONTENTS)) return;
	yoga.markLayoutSeen();
	const { left, top, width, height } = yoga.getComputedLayout();
	const box = { x: left || 0, y: top || 0, width: width || 0, height: height || 0 };
	view.box = box;
	if (JSON.stringify(box) !== JSON.stringify(before)) {
		if (view.props.onLayout) emit(view, 'topLayout', { layout: { ...box } });
		behaviours.get(view.name)?.layOut?.(view);
	}
	// The children of a hidden view keep their last layout.
	if (yoga.getDisplay() === Yoga.DISPLAY_NONE) return;
	for (const child of view.children) takeLayout(child);
}

/** Computes the layout of the whole screen, and notifies each view whose size or position has changed. */
export function layOut(root: View): void {
	config.setPointScaleFactor(device.pixelsPerPoint);
	const direction = device.isRTL ? Yoga.DIRECTION_RTL : Yoga.DIRECTION_LTR;
	root.yoga?.calculateLayout(device.width, device.height, direction);
	takeLayout(root);
}
