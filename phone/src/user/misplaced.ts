/** Checks that everything can be seen: it must have a size, and lie where it belongs. */
import { lineHeightOf, linesOf } from '../fabric/letters';
import { type Frame, lettersOf, type View } from '../fabric/view';
import { isIOS } from '../runtime/setup';
import { focusedView } from '../views/keyboard';
import { fieldOf } from '../views/marquet';
import { isField } from './listen';
import { contents, describe, SLACK, surroundings, views } from './look';
import { common, hasBackground, holds, lookAround, reachOf, type Scene, sightOf } from './sight';
import { isInOrAround, touchAreaOf } from './touch';

/** Matches the views on which others may lie, and which may be larger than a view that crops them. */
export const BACKDROP = /Image|Gradient|WebView|Video/;

const hasBorder = ({ props }: View) =>
	Object.keys(props).some((name) => /^border\w*Width$/.test(name) && Number(props[name]) > 0);

const crops = ({ props }: View) => props.overflow === 'hidden';

/** Whether a view has another `aspectRatio` than its style. This happens if only one side is limited. */
function isDistorted({ props, box }: View): boolean {
	const { aspectRatio, width, height } = props;
	const isAsked = aspectRatio != null && (width == null || height == null);
	return isAsked && !!box && Math.abs(box.height * Number(aspectRatio) - box.width) > SLACK;
}

/** Returns the place of the line in which the user writes, or of the whole field if its caret isn't known. */
function lineOfCaret(view: View): Frame {
	const { name, props, frame } = view;
	if (name !== 'Marquet') return frame;
	const { text, selection } = fieldOf(view);
	const height = lineHeightOf(props);
	const above = linesOf(text.slice(0, selection.end), props, frame.width).length - 1;
	return { ...frame, y: frame.y + above * height, height };
}

/**
 * Whether a text is higher than its field in a sheet. On iOS, the sheet follows a finger before the text does, so
 * that nobody can scroll back in such a field.
 */
const isStuck = ({ name, node, props, frame, lineage }: View): boolean =>
	isIOS &&
	name === 'RCTMultilineTextInputView' &&
	lineage.some(({ isModal }) => isModal) &&
	linesOf(lettersOf(node!), props, frame.width).length * lineHeightOf(props) > frame.height;

/** Returns what is wrong with the place of a view. */
function findFault(scene: Scene, view: View): string | undefined {
	const { frame } = view;
	if (frame.width < 1 || frame.height < 1) return 'has no size';
	const around = surroundings(view);
	if (BACKDROP.test(view.name) && around.some(crops)) return undefined;
	if (!holds(reachOf(scene, view), frame)) return "can't be reached";
	if (isStuck(view)) return "can't be scrolled in its sheet";
	if (view === focusedView()) {
		const [sight, line] = [sightOf(scene, view), lineOfCaret(view)];
		if (line.height <= sight.height && !holds(sight, line)) return 'is written out of sight';
	}
	const box = around.find((one) => hasBackground(one) || hasBorder(one));
	const left = around.find((one) => (one === box || crops(one)) && !holds(one.frame, frame));
	return left && `sticks out of ${describe(left)}`;
}

/** Returns the outermost view that scrolls together with a view. Different layers may cover each other. */
const layerOf = (view: View): View | undefined => surroundings(view).at(-1);

/** Whether a background that is drawn between two views hides the lower one, as a notice hides another. */
const areApart = ({ order, backgrounds }: Scene, lower: View, upper: View): boolean =>
	backgrounds.some(
		({ at, frame }) =>
			at > order.get(lower)! && at < order.get(upper)! && holds(frame, lower.frame),
	);

/** Lists the views that lie on each other. Only what scrolls together counts: a post may pass under a bar. */
function findOverlaps(scene: Scene, shown: View[]): string[] {
	const placed = shown
		.filter(({ name }) => !BACKDROP.test(name))
		.map((view) => ({ view, frame: view.frame, layer: layerOf(view) }));
	return placed.flatMap(({ view, frame, layer }, index) =>
		placed
			.slice(index + 1)
			.filter((other) => {
				const { width, height } = common(frame, other.frame);
				const isOn = width > SLACK && height > SLACK && layer === other.layer;
				return isOn && !areApart(scene, view, other.view);
			})
			.map((other) => `${describe(other.view)} lies on ${describe(view)}`),
	);
}

/** Returns the part of an area that the views around a view leave of it. */
const cropTo = (view: View, area: Frame): Frame =>
	view.lineage
		.slice(1)
		.filter(({ props }) => props.overflow === 'hidden' || props.overflow === 'scroll')
		.reduce((rest, { frame }) => common(rest, frame), area);

/** Lists the views that take touches around themselves where another one can be tapped, and is drawn before. */
function findGreedy(scene: Scene): string[] {
	const all = [...scene.order.keys()];
	const takesTaps = (view: View) =>
		isField(view) || (view.props.accessible === true && !view.isText);
	return all
		.filter(({ props }) => props.hitSlop)
		.flatMap((view) => {
			const area = cropTo(view, touchAreaOf(view));
			const layer = layerOf(view);
			return all
				.slice(0, scene.order.get(view))
				.filter((other) => {
					if (!takesTaps(other) || layerOf(other) !== layer) return false;
					if (isInOrAround(other, view)) return false;
					const { width, height } = common(area, cropTo(other, other.frame));
					return width > SLACK && height > SLACK && !areApart(scene, other, view);
				})
				.map((other) => `${describe(view)} takes touches on ${describe(other)}`);
		});
}

/**
 * Lists what can't be seen, or lies in a wrong place, on the topmost sheet, or on the screen if no sheet is
 * open.
 */
export function misplaced(): string[] {
	const scene = lookAround();
	const shown = contents(scene.top);
	const faults = shown.flatMap((view) => {
		const fault = findFault(scene, view);
		return fault ? [`${describe(view)} ${fault}`] : [];
	});
	const distorted = views(scene.top)
		.filter(isDistorted)
		.map((view) => `${describe(view)} doesn't have the aspectRatio of its style`);
	return [...faults, ...distorted, ...findOverlaps(scene, shown), ...findGreedy(scene)];
}
