/** The views on the screen, which follow React's commits. */
import { afterEachTask, sendToViews } from '../runtime/loop';
import { counts, natively } from '../runtime/meter';
import { isIOS } from '../runtime/setup';
import { createLayoutNode, layOut, restyle } from './layout';
import { behaviours, type Props, type ShadowNode, View } from './view';

/** Holds whatever the host has mounted. */
export const screen = new View(0, 'Screen');
const mounted = new Map<number, ShadowNode[]>();

export const viewsByTag = new Map<number, View>();

/** Commits that their views haven't heard of, and the last that each has. */
const unseen: ShadowNode[] = [];
const seen = new WeakMap<View, Props>();
let isLayoutStale = false;

function remove(view: View): void {
	for (const child of view.children) remove(child);
	view.isGone = true;
	viewsByTag.delete(view.tag);
	behaviours.get(view.name)?.remove?.(view);
	// The layout engine holds its nodes, and with them their views, until they are given back.
	view.yoga?.free();
	view.yoga = undefined;
}

function setChildren(view: View, children: View[]): void {
	const before = view.children;
	if (children.length === before.length && children.every((child, at) => child === before[at])) {
		return;
	}
	const kept = new Set(children);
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
	if (before?.props !== node.props) {
		restyle(view, node.props, before?.props);
		if (behaviours.get(view.name)?.update) unseen.push(node);
	}
	if (view.isText) {
		view.yoga.markDirty();
	} else {
		const children: View[] = [];
		// Not mapped: the engine has little room for calls within calls of its own functions.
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
}

/** Writes properties past React, as animations do. */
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

/** What views were told to do, and what comes of those that were taken away, since the last mounting. */
const commands: (() => void)[] = [];
const removals: (() => void)[] = [];
export const addCommand = (run: () => void): void => void commands.push(run);
export const addRemoval = (run: () => void): void => void removals.push(run);

/** Views hear of commits when the script's task is over: on Android of each, on iOS of the last alone. */
function mount(): void {
	const news = unseen
		.splice(0)
		.filter(({ view, props }) => !view.isGone && (!isIOS || props === view.node?.props));
	const drawn = [...removals.splice(0), ...news.map((node) => () => update(node))];
	const asked = commands.splice(0);
	// Android carries out commands first, also in views that it has yet to put on the screen.
	const steps = isIOS ? [...drawn, ...asked] : [...asked, ...drawn];
	if (steps.length > 0) sendToViews(() => steps.forEach((step) => step()));
	if (isLayoutStale) layOut(screen);
	isLayoutStale = false;
}

afterEachTask(() => {
	if (unseen.length + commands.length + removals.length > 0 || isLayoutStale) natively(mount);
});
