import { useMergeRefs } from '@veltrane/compose';
import { clsx } from 'clsx';
import { type ComponentProps, useLayoutEffect, useRef } from 'react';
import { Fill, Slot } from '../../composition/slot-fill';

export interface PinnedPopoverProps extends ComponentProps<'div'> {
	anchor: Pick<Element, 'getBoundingClientRect'>;
	/** Whether it is pushed back into what it is drawn in. */
	shift?: boolean;
	/** The `PinnedPopover.Slot` that draws it; without one it is drawn where it stands. */
	slotName?: string;
}

/** Sets the element on the anchor's upper edge, at the side where the text starts. */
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
	// Rectangles are measured on the screen, and places given before a zoom.
	const zoom = room.width / frame.offsetWidth || 1;
	element.style.left = `${(parseFloat(element.style.left) || 0) + x / zoom}px`;
	element.style.top = `${(parseFloat(element.style.top) || 0) + y / zoom}px`;
}

function Pinned({ anchor, shift = true, className, ref, ...props }: PinnedPopoverProps) {
	const own = useRef<HTMLDivElement>(null);
	useLayoutEffect(() => {
		// No event tells that an element has been moved by those before it.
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

/** Content that stays above its anchor wherever that goes. It has no look of its own, and leaves the focus alone. */
export const PinnedPopover = ({ slotName, ...props }: PinnedPopoverProps) =>
	slotName ? (
		<Fill name={slotName}>
			<Pinned {...props} />
		</Fill>
	) : (
		<Pinned {...props} />
	);

/** Lies over the positioned element around it, and shows no more than fits that. */
PinnedPopover.Slot = ({ name }: { name: string }) => (
	<div className="components-pinned-popover__slot">
		<Slot name={name} />
	</div>
);
