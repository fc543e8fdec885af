/** The tree of the views on the screen, which React's commits update. */
import { afterEachTask, sendToViews } from '../runtime/loop';
import { counts, natively } from '../runtime/meter';
import { isIOS } from '../runtime/setup';
import { changesHold, listMoved } from './flattening';
import { createLayoutNode, layOut, restyle } from './layout';
import { behaviours, type Props, type ShadowNode, View } from './view';

/** The root view. Everything that the host has mounted is inside it. */
export const screen = new View(0, 'Screen');
const mounted = new Map<number, ShadowNode[]>();

export const viewsByTag = new Map<number, View>();

/**
 * `unseen` has the commits that their views haven't received yet, `seen` the last properties that each view
 * has received.
 */
const unseen: ShadowNode[] = [];
const seen = new WeakMap<View, Props>();
let isLayoutStale = false;

/** Whether a view is on the screen already. With `device.lag`, that takes longer than the commit. */
export const isDrawn = (view: View): boolean =>
	!behaviours.get(view.name)?.update || seen.has(view);

/**
 * The views that the latest commit makes React Native take off the screen and add again: `moved` themselves, or
 * what is in them.
 */
let disturbed = new Map<View, 'moved' | 'emptied'>();
/** The views that the latest commit has created. */
let created = new Set<View>();

/** Functions that are called when views are disturbed. `find` returns why a view is. */
export const disturbances: ((
	find: (view: View) => [View, 'moved' | 'emptied'] | undefined,
) => void)[] = [];

function disturb(): void {
	if (disturbed.size > 0) {
		const [views, isNew] = [disturbed, created];
		const find = (view: View) => {
			const cause = isNew.has(view) ? undefined : view.lineage.find((one) => views.has(one));
			return cause && ([cause, views.get(cause)!] as [View, 'moved' | 'emptied']);
		};
		addRemoval(() => disturbances.forEach((hear) => hear(find)));
	}
	disturbed = new Map();
	created = new Set();
}

function remove(view: View): void {
	for (const child of view.children) remove(child);
	view.isGone = true;
	viewsByTag.delete(view.tag);
	behaviours.get(view.name)?.remove?.(view);
	// The layout engine keeps a node, and with it the view, in memory until the node is freed.
	view.yoga?.free();
	view.yoga = undefined;
}

function setChildren(view: View, children: View[]): void {
	const before = view.children;
	if (children.length === before.length && children.every((child, at) => child === before[at])) {
		return;
	}
	const kept = new Set(children);
	const former = before.filter((child) => kept.has(child));
	for (const child of listMoved(former, children)) disturbed.set(child, 'moved');
	for (const child of before) {
		view.yoga!.removeChild(child.yoga!);
		if (!kept.has(child)) remove(child);
	}
	children.forEach((child, at) => view.yoga!.insertChild(child.yoga!, at));
	view.children = children;
}

function take(node: ShadowNode, parent?: View): View {
	const { view } = node;
	const before = view.node;
	view.parent = parent;
	if (before === node) return view;
	view.node = node;
	view.yoga ??= createLayoutNode(view);
	viewsByTag.set(view.tag, view);
	if (!before) created.add(view);
	else if (changesHold(view, before.props, node.props)) disturbed.set(view, 'emptied');
	if (before?.props !== node.props) {
		restyle(view, node.props, before?.props);
		if (behaviours.get(view.name)?.update) unseen.push(node);
	}
	if (view.isText) {
		view.yoga.markDirty();
	} else {
		const children: View[] = [];
		// A loop instead of `map`, because the engine allows only few nested calls through its own functions.
		for (const child of node.children) {
			if (child.view.name !== 'RCTRawText') children.push(take(child, view));
		}
		setChildren(view, children);
	}
	return view;
}

export function commit(rootTag: number, views: ShadowNode[]): void {
	counts.commits++;
	mounted.set(rootTag, views);
	const children = [...mounted.values()].flat();
	natively(() => layOut(take({ view: screen, props: {}, children })));
	disturb();
}

/** Changes properties of a view without React, as animations do. */
export function setNativeProps({ view }: ShadowNode, props: Props): void {
	if (view.isGone) return;
	natively(() => restyle(view, props, view.animated));
	view.animated = { ...view.animated, ...props };
	isLayoutStale = true;
}

function update({ view, props }: ShadowNode): void {
	behaviours.get(view.name)?.update?.(view, props, seen.get(view));
	seen.set(view, props);
}

/** The commands for views, and the effects of removing views, that `mount` has yet to run. */
const commands: (() => void)[] = [];
const removals: (() => void)[] = [];
export const addCommand = (run: () => void): void => void commands.push(run);
export const addRemoval = (run: () => void): void => void removals.push(run);

/**
 * Passes commits on to their views when the script's task is over: each commit on Android, only the last one
 * on iOS.
 */
function mount(): void {
	const news = unseen
		.splice(0)
		.filter(({ view, props }) => !view.isGone && (!isIOS || props === view.node?.props));
	const drawn = [...removals.splice(0), ...news.map((node) => () => update(node))];
	const asked = commands.splice(0);
	// Android runs commands before the updates, even the commands for views that aren't on the screen yet.
	const steps = isIOS ? [...drawn, ...asked] : [...asked, ...drawn];
	if (steps.length > 0) sendToViews(() => steps.forEach((step) => step()));
	if (isLayoutStale) layOut(screen);
	isLayoutStale = false;
}

afterEachTask(() => {
	if (unseen.length + commands.length + removals.length > 0 || isLayoutStale) natively(mount);
});
