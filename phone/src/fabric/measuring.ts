/** The native methods by which the script measures and compares views. */
import { setNativeProps } from './tree';
import type { ShadowNode, View } from './view';

type Answer = (...numbers: number[]) => void;

const sizeOf = ({ box, isGone }: View) => (box && !isGone ? [box.width, box.height] : [0, 0]);

/** Bits of the value that `compareDocumentPosition` returns. */
const [BEFORE, AFTER, AROUND, INSIDE] = [2, 4, 8, 16];

export const measuring = {
	setNativeProps,
	measure({ view }: ShadowNode, answer: Answer): void {
		const { x, y, width, height } = view.frame;
		answer(view.box?.x ?? 0, view.box?.y ?? 0, width, height, x, y);
	},
	measureInWindow({ view: { frame } }: ShadowNode, answer: Answer): void {
		answer(frame.x, frame.y, frame.width, frame.height);
	},
	measureLayout({ view }: ShadowNode, other: ShadowNode, fail: () => void, answer: Answer): void {
		const { lineage, box } = view;
		if (!box || !lineage.includes(other.view)) return fail();
		const between = lineage.slice(0, lineage.indexOf(other.view));
		const sum = (axis: 'x' | 'y') => between.reduce((all, one) => all + (one.box?.[axis] ?? 0), 0);
		answer(sum('x'), sum('y'), box.width, box.height);
	},
	getBoundingClientRect: ({ view: { frame } }: ShadowNode) => [
		frame.x,
		frame.y,
		frame.width,
		frame.height,
	],
	compareDocumentPosition({ view }: ShadowNode, { view: other }: ShadowNode): number {
		if (view === other) return 0;
		if (other.lineage.includes(view)) return INSIDE | AFTER;
		if (view.lineage.includes(other)) return AROUND | BEFORE;
		return view.tag < other.tag ? AFTER : BEFORE;
	},
};

/** The native module behind the methods that views share with DOM elements. */
export const dom = {
	...measuring,
	linkRootNode: () => ({}),
	isConnected: ({ view }: Partial<ShadowNode>) => Boolean(view?.node && !view.isGone),
	getParentNode: ({ view }: Partial<ShadowNode>) => view?.parent?.fiber ?? null,
	getChildNodes: ({ view }: ShadowNode) => view.children.map((child) => child.fiber),
	getInnerSize: ({ view }: ShadowNode) => sizeOf(view),
	getScrollSize: ({ view }: ShadowNode) => sizeOf(view.children.at(-1) ?? view),
	getScrollPosition: ({ view }: ShadowNode) => [view.scroll.x, view.scroll.y],
	getBorderWidth: () => [0, 0, 0, 0],
	getOffset: ({ view }: ShadowNode) => [view.parent?.fiber, view.box?.y ?? 0, view.box?.x ?? 0],
	getTagName: ({ view }: ShadowNode) => `RN:${view.name.replace(/^RCT/, '')}`,
};
