import type { Node as YogaNode } from 'yoga-layout';

/** Style and properties in one list, as they reach native code. */
export type Props = Record<string, unknown>;

export interface Point {
	x: number;
	y: number;
}

export interface Size {
	width: number;
	height: number;
}

export type Frame = Point & Size;

/** React's own record of a view, as far as the native side looks into it. */
export interface Fiber {
	type: string | { displayName?: string; name?: string } | null;
	return: Fiber | null;
	pendingProps: Props;
}

/** A view as one commit describes it; never changed once it is committed. */
export interface ShadowNode {
	view: View;
	props: Props;
	children: ShadowNode[];
}

/** A native view, through all its commits. */
export class View {
	parent: View | undefined;
	children: View[] = [];
	/** Its last commit. */
	node: ShadowNode | undefined;
	/** What animations write past React. */
	animated: Props | undefined;
	yoga: YogaNode | undefined;
	/** Its place in its parent. */
	box: Frame | undefined;
	scroll: Point = { x: 0, y: 0 };
	isGone = false;

	constructor(
		readonly tag: number,
		readonly name: string,
		readonly fiber?: Fiber,
	) {}

	get props(): Props {
		const committed = this.node?.props ?? {};
		return this.animated ? { ...committed, ...this.animated } : committed;
	}

	get isText(): boolean {
		return /^RCT(Virtual)?Text$|TextInput/.test(this.name);
	}

	get isModal(): boolean {
		return this.name.endsWith('ModalHostView');
	}

	/** Itself and the views around it, from the inside out. */
	get lineage(): View[] {
		return [this, ...(this.parent?.lineage ?? [])];
	}

	/** The components that drew it, to tell in a fault where to look. */
	get owners(): string {
		const names: string[] = [];
		for (let at = this.fiber; at && names.length < 5; at = at.return ?? undefined) {
			const name = typeof at.type === 'string' ? '' : at.type?.displayName || at.type?.name;
			if (name && !/^(View|Text$|Pressable|Animated|.*Context)/.test(name)) names.push(name);
		}
		return names.join(' < ');
	}

	/** Its place in the window, scrolled and moved. */
	get frame(): Frame {
		const frame = { width: 0, height: 0, ...this.box, x: 0, y: 0 };
		for (let view: View | undefined = this; view && !view.isModal; view = view.parent) {
			const { box, scroll, props } = view;
			frame.x += (box?.x ?? 0) - (view === this ? 0 : scroll.x);
			frame.y += (box?.y ?? 0) - (view === this ? 0 : scroll.y);
			if (!Array.isArray(props.transform)) continue;
			for (const step of props.transform as Props[]) {
				frame.x += wayOf(step.translateX, box?.width);
				frame.y += wayOf(step.translateY, box?.height);
			}
		}
		return frame;
	}

	toJSON(): string {
		return `${this.name} of ${this.owners}`;
	}
}

/** How far a view is moved: in points, or as a share of its own size. */
function wayOf(value: unknown, size = 0): number {
	const share = typeof value === 'string' && value.endsWith('%') ? size / 100 : 1;
	return parseFloat(String(value)) * share || 0;
}

/** The letters in a text or a text input. */
export function lettersOf({ props, children }: ShadowNode): string {
	return (typeof props.text === 'string' ? props.text : '') + children.map(lettersOf).join('');
}

/** What a kind of native view does by itself. */
export interface Behaviour {
	/** New properties have reached it; `before` is undefined the first time. */
	update?(view: View, props: Props, before: Props | undefined): void;
	layOut?(view: View): void;
	remove?(view: View): void;
	commands?: Record<string, (view: View, ...parameters: never[]) => void>;
}

/** By the name of the kind. */
export const behaviours = new Map<string, Behaviour>();
