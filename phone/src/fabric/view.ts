import type { Node as YogaNode } from 'yoga-layout';
import { device } from '../runtime/setup';

/** The styles and properties of a view in one flat object, as native code receives them. */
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

/** React's internal record of a view, with only the fields that the native side reads. */
export interface Fiber {
	type: string | { displayName?: string; name?: string } | null;
	return: Fiber | null;
	pendingProps: Props;
}

/** The state of a view in one commit. It never changes once it is committed. */
export interface ShadowNode {
	view: View;
	props: Props;
	children: ShadowNode[];
}

/** A native view, which stays the same object through all commits. */
export class View {
	parent: View | undefined;
	children: View[] = [];
	/** The view's state in the last commit. */
	node: ShadowNode | undefined;
	/** The properties that animations have changed without React. */
	animated: Props | undefined;
	yoga: YogaNode | undefined;
	/** The view's position and size within its parent. */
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

	/** The view and its ancestors, from the inside out. */
	get lineage(): View[] {
		return [this, ...(this.parent?.lineage ?? [])];
	}

	/** The names of the components that rendered the view, so that a fault shows where to look. */
	get owners(): string {
		const names: string[] = [];
		for (let at = this.fiber; at && names.length < 5; at = at.return ?? undefined) {
			const name = typeof at.type === 'string' ? '' : at.type?.displayName || at.type?.name;
			if (name && !/^(View|Text$|Pressable|Animated|.*Context)/.test(name)) names.push(name);
		}
		return names.join(' < ');
	}

	/** How far the content is moved by scrolling. In right-to-left languages, a row scrolls to the right. */
	get shift(): Point {
		const { x, y } = this.scroll;
		return { x: device.isRTL ? x : -x, y: -y };
	}

	/** The view's position and size in the window, after scrolling and transforms. */
	get frame(): Frame {
		const frame = { width: 0, height: 0, ...this.box, x: 0, y: 0 };
		for (let view: View | undefined = this; view && !view.isModal; view = view.parent) {
			const { box, shift, props } = view;
			frame.x += (box?.x ?? 0) + (view === this ? 0 : shift.x);
			frame.y += (box?.y ?? 0) + (view === this ? 0 : shift.y);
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

/** Returns how many points a transform moves a view. The value may be a percentage of the view's own size. */
function wayOf(value: unknown, size = 0): number {
	const share = typeof value === 'string' && value.endsWith('%') ? size / 100 : 1;
	return parseFloat(String(value)) * share || 0;
}

/** Returns the text of a text view or text input. */
export function lettersOf({ props, children }: ShadowNode): string {
	return (typeof props.text === 'string' ? props.text : '') + children.map(lettersOf).join('');
}

/** What a type of native view does by itself. */
export interface Behaviour {
	/** Called when the view has received new properties. `before` is undefined the first time. */
	update?(view: View, props: Props, before: Props | undefined): void;
	layOut?(view: View): void;
	remove?(view: View): void;
	commands?: Record<string, (view: View, ...parameters: never[]) => void>;
}

/** The behaviours by the name of the native view. */
export const behaviours = new Map<string, Behaviour>();
