import { useMergeRefs } from '@veltrane/compose';
import { clsx } from 'clsx';
import {
	Fragment,
	type ComponentProps,
	type Ref,
	type CSSProperties,
	type KeyboardEvent,
	type MouseEvent,
	type PointerEvent,
	type ReactNode,
	useRef,
	useState,
} from 'react';

const SIDES = ['top', 'right', 'bottom', 'left'] as const;
export type ResizeDirection = (typeof SIDES)[number];

interface Size {
	width: number;
	height: number;
}

/** A width in pixels, or as a percentage of the parent element. */
type Width = number | `${number}%`;

export interface ResizableBoxProps {
	as?: 'div' | 'figure';
	size?: Pick<CSSProperties, 'width' | 'height'>;
	/** The sides that have a handle. */
	enable: Partial<Record<ResizeDirection, boolean>>;
	/** Returns the name of a side's handle. Only a handle with a name can be used with the keyboard. */
	getHandleLabel?: (direction: ResizeDirection) => string;
	/** Renders a custom handle. The element needs the given properties to work as a handle. */
	renderHandle?: (direction: ResizeDirection, props: ComponentProps<'button'>) => ReactNode;
	ref?: Ref<HTMLDivElement>;
	minWidth?: Width;
	maxWidth?: Width;
	minHeight?: number;
	/** No side can be dragged beyond this element. */
	bounds?: Pick<Element, 'getBoundingClientRect'>;
	/**
	 * By how much the box grows when a side is dragged by one pixel: 2 for a centred box, which grows on both
	 * sides.
	 */
	resizeRatio?: number;
	/** How far an arrow key moves a side. */
	keyStep?: Size;
	onResizeStart?: (direction: ResizeDirection) => void;
	/**
	 * `onResize` and `onResizeStop` are called with the box, which still has its new size, and with its
	 * growth.
	 */
	onResize?: (direction: ResizeDirection, element: HTMLElement, delta: Size) => void;
	onResizeStop?: (direction: ResizeDirection, element: HTMLElement, delta: Size) => void;
	className?: string;
	style?: CSSProperties;
	children?: ReactNode;
}

const KEY_STEPS: Readonly<Record<string, readonly [number, number]>> = {
	ArrowLeft: [-1, 0],
	ArrowRight: [1, 0],
	ArrowUp: [0, -1],
	ArrowDown: [0, 1],
};

const isSideways = (side: ResizeDirection) => side === 'left' || side === 'right';

/**
 * A box whose sides can be dragged. It has the dragged size until the drag ends, and then the given `size`
 * again.
 */
export function ResizableBox(props: ResizableBoxProps) {
	const {
		as: Tag = 'div',
		size,
		enable,
		getHandleLabel,
		minWidth = 10,
		maxWidth = Infinity,
		minHeight = 10,
		resizeRatio = 1,
		keyStep = { width: 20, height: 20 },
	} = props;
	const ref = useRef<HTMLDivElement>(null);
	const [drag, setDrag] = useState<{ x: number; y: number; from: DOMRect }>();

	const toPixels = (width: Width) =>
		typeof width === 'number'
			? width
			: (parseFloat(width) / 100) * ref.current!.parentElement!.clientWidth;

	/**
	 * Returns the zoom factor of the box. Rectangles and pointer positions include the zoom, but sizes in
	 * styles don't.
	 */
	const getZoom = () => ref.current!.currentCSSZoom || 1;

	/** Resizes the box as if a side had moved by this distance on the screen. Returns the growth of the box. */
	function resize(side: ResizeDirection, from: DOMRect, x: number, y: number): Size {
		const sign = side === 'left' || side === 'top' ? -1 : 1;
		const edge = props.bounds?.getBoundingClientRect()[side];
		const room = edge === undefined ? Infinity : sign * (edge - from[side]);
		const zoom = getZoom();
		const growth = (Math.min(sign * (isSideways(side) ? x : y), room) * resizeRatio) / zoom;
		const was = { width: from.width / zoom, height: from.height / zoom };
		const { style } = ref.current!;
		if (isSideways(side)) {
			const width = Math.max(toPixels(minWidth), Math.min(toPixels(maxWidth), was.width + growth));
			style.setProperty('--dragged-width', `${width}px`);
			return { width: width - was.width, height: 0 };
		}
		const height = Math.max(minHeight, was.height + growth);
		style.setProperty('--dragged-height', `${height}px`);
		return { width: 0, height: height - was.height };
	}

	function release(): void {
		ref.current!.style.removeProperty('--dragged-width');
		ref.current!.style.removeProperty('--dragged-height');
		setDrag(undefined);
	}

	const handlers = (side: ResizeDirection) => ({
		onPointerDown({ currentTarget, pointerId, button, clientX: x, clientY: y }: PointerEvent) {
			// Another button opens a menu, and the handle wouldn't be notified when that button is released.
			if (button !== 0) return;
			currentTarget.setPointerCapture(pointerId);
			setDrag({ x, y, from: ref.current!.getBoundingClientRect() });
			props.onResizeStart?.(side);
		},
		// Keeps the browser from dragging the picture beside the handle, which would end the pointer events.
		onMouseDown: (event: MouseEvent) => event.preventDefault(),
		onPointerMove({ clientX, clientY }: PointerEvent) {
			if (!drag) return;
			const delta = resize(side, drag.from, clientX - drag.x, clientY - drag.y);
			props.onResize?.(side, ref.current!, delta);
		},
		onPointerUp({ clientX, clientY }: PointerEvent) {
			if (!drag) return;
			const delta = resize(side, drag.from, clientX - drag.x, clientY - drag.y);
			props.onResizeStop?.(side, ref.current!, delta);
			release();
		},
		onPointerCancel() {
			if (!drag) return;
			// Callers that were notified of the start must also be notified of the end. In this case, the
			// size hasn't changed.
			props.onResizeStop?.(side, ref.current!, resize(side, drag.from, 0, 0));
			release();
		},
		onKeyDown(event: KeyboardEvent) {
			const step = KEY_STEPS[event.key];
			if (!step) return;
			event.preventDefault();
			const from = ref.current!.getBoundingClientRect();
			const [x, y] = [step[0] * keyStep.width, step[1] * keyStep.height];
			const delta = resize(side, from, x * getZoom(), y * getZoom());
			props.onResizeStop?.(side, ref.current!, delta);
			release();
		},
	});

	const length = (name: 'width' | 'height') => {
		const given = size?.[name] ?? 'auto';
		return `var(--dragged-${name}, ${typeof given === 'number' ? `${given}px` : given})`;
	};
	return (
		<Tag
			ref={useMergeRefs([ref, props.ref])}
			className={clsx('components-resizable-box', drag && 'is-resizing', props.className)}
			style={{ ...props.style, width: length('width'), height: length('height') }}
		>
			{props.children}
			{SIDES.filter((side) => enable[side]).map((side) => {
				const handle = {
					className: `components-resizable-box__handle is-${side}`,
					...handlers(side),
				};
				const name = getHandleLabel
					? { 'aria-label': getHandleLabel(side) }
					: { 'aria-hidden': true, tabIndex: -1 };
				return (
					<Fragment key={side}>
						{props.renderHandle?.(side, handle) ?? <button type="button" {...name} {...handle} />}
					</Fragment>
				);
			})}
		</Tag>
	);
}
