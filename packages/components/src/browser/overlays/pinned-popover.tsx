import { useMergeRefs } from '@veltrane/compose';
import { clsx } from 'clsx';
import { type ComponentProps, useLayoutEffect, useRef } from 'react';
import { Fill, Slot } from '../../composition/slot-fill';

export interface PinnedPopoverProps extends ComponentProps<'div'> {
	anchor: Pick<Element, 'getBoundingClientRect'>;
	/** Whether the popover is kept within the element in which it is rendered. */
	shift?: boolean;
	/**
	 * The name of the `PinnedPopover.Slot` that renders the popover. Without a name, the popover is rendered
	 * in place.
	 */
	slotName?: string;
}

/** Moves the element above the anchor, aligned with the side of the anchor where the text starts. */
function place(element: HTMLElement, anchor: DOMRect, shift: boolean): void {
	const frame = element.offsetParent as HTMLElement | null;
	if (!frame) return;
	const room = frame.getBoundingClientRect();
	const own = element.getBoundingClientRect();
	const start =
		getComputedStyle(element).direction === 'rtl' ? anchor.right - own.width : anchor.left;
	const left = shift ? Math.max(room.left, Math.min(start, room.right - own.width)) : start;
	const [x, y] = [left - own.left, anchor.top - own.bottom];
	if (Math.abs(x) < 0.1 && Math.abs(y) < 0.1) return;
	// Rectangles include the zoom of the page, but positions in styles don't.
	const zoom = room.width / frame.offsetWidth || 1;
	element.style.left = `${(parseFloat(element.style.left) || 0) + x / zoom}px`;
	element.style.top = `${(parseFloat(element.style.top) || 0) + y / zoom}px`;
}

function Pinned({ anchor, shift = true, className, ref, ...props }: PinnedPopoverProps) {
	const own = useRef<HTMLDivElement>(null);
	useLayoutEffect(() => {
		// No event reports that the anchor has moved because content before it has changed, so the position
		// is updated in every frame.
		let frame: number;
		(function follow() {
			if (own.current) place(own.current, anchor.getBoundingClientRect(), shift);
			frame = requestAnimationFrame(follow);
		})();
		return () => cancelAnimationFrame(frame);
	}, [anchor, shift]);
	return (
		<div
			{...props}
			ref={useMergeRefs([own, ref])}
			className={clsx('components-pinned-popover', className)}
		/>
	);
}

/**
 * Content that stays above its anchor wherever the anchor moves. It has no styles of its own, and doesn't
 * take the focus.
 */
export const PinnedPopover = ({ slotName, ...props }: PinnedPopoverProps) =>
	slotName ? (
		<Fill name={slotName}>
			<Pinned {...props} />
		</Fill>
	) : (
		<Pinned {...props} />
	);

/** Renders popovers over the surrounding positioned element, and clips them to it. */
PinnedPopover.Slot = ({ name }: { name: string }) => (
	<div className="components-pinned-popover__slot">
		<Slot name={name} />
	</div>
);
