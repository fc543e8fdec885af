import { PinnedPopover, type PinnedPopoverProps } from '@veltrane/components/browser';
import { useMergeRefs, useRefEffect } from '@veltrane/compose';
import { clsx } from 'clsx';
import { type CSSProperties, type ReactNode, type RefObject, useMemo } from 'react';
import { useBlockElement } from '../canvas/block-refs';
import { useMeasurement } from './measure';
import './overlays.css';

/** The name of the slot in which popovers are shown over the canvas. */
export const CANVAS_SLOT = 'block-toolbar';

export interface BlockPopoverProps extends Omit<PinnedPopoverProps, 'anchor' | 'slotName'> {
	clientId: string;
	/** The last block, if the popover belongs to several blocks. */
	bottomClientId?: string;
}

interface PrivateBlockPopoverProps extends BlockPopoverProps {
	__unstablePopoverSlot?: string;
	/** The element that scrolls when the user turns the mouse wheel over the popover. */
	__unstableContentRef?: RefObject<HTMLElement | null>;
}

function around(one: DOMRect, other: DOMRect): DOMRect {
	const [left, top] = [Math.min(one.left, other.left), Math.min(one.top, other.top)];
	const [right, bottom] = [Math.max(one.right, other.right), Math.max(one.bottom, other.bottom)];
	return new DOMRect(left, top, right - left, bottom - top);
}

/** Shows content above a block, or nothing as long as the block has no element. */
export function PrivateBlockPopover({
	clientId,
	bottomClientId = clientId,
	__unstablePopoverSlot: slotName,
	__unstableContentRef: content,
	className,
	ref,
	...props
}: PrivateBlockPopoverProps): ReactNode {
	const first = useBlockElement(clientId);
	const last = useBlockElement(bottomClientId);
	const anchor = useMemo(
		() =>
			first &&
			last && {
				getBoundingClientRect: () =>
					around(first.getBoundingClientRect(), last.getBoundingClientRect()),
			},
		[first, last],
	);
	const forwardWheel = useRefEffect(
		(element: HTMLElement) => {
			if (!content) return undefined;
			const scroll = ({ deltaX, deltaY }: WheelEvent) => content.current?.scrollBy(deltaX, deltaY);
			element.addEventListener('wheel', scroll, { passive: true });
			return () => element.removeEventListener('wheel', scroll);
		},
		[content],
	);
	const refs = useMergeRefs([ref, forwardWheel]);
	return (
		anchor && (
			<PinnedPopover
				{...props}
				ref={refs}
				anchor={anchor}
				slotName={slotName}
				className={clsx('block-editor-block-popover', className)}
			/>
		)
	);
}

/** The `PrivateBlockPopover` for other packages, which is always rendered in place and not in a slot. */
export const BlockPopover = (props: BlockPopoverProps): ReactNode => (
	<PrivateBlockPopover
		{...props}
		__unstablePopoverSlot={undefined}
		__unstableContentRef={undefined}
	/>
);

interface CoverProps {
	additionalStyles?: CSSProperties;
	children?: ReactNode;
}

const getSize = ({ offsetWidth: width, offsetHeight: height }: HTMLElement) => ({ width, height });

function Cover({ element, additionalStyles, children }: CoverProps & { element: HTMLElement }) {
	const size = useMeasurement(element, getSize);
	return (
		<div className="block-editor-block-popover__cover" style={{ ...size, ...additionalStyles }}>
			{children}
		</div>
	);
}

/** Shows content in a box that covers a block exactly. */
export function BlockPopoverCover({
	additionalStyles,
	children,
	shift = false,
	...props
}: PrivateBlockPopoverProps & CoverProps): ReactNode {
	const { clientId, bottomClientId = clientId } = props;
	const element = useBlockElement(clientId);
	return (
		<PrivateBlockPopover {...props} shift={shift}>
			{element && bottomClientId === clientId ? (
				<Cover element={element} additionalStyles={additionalStyles}>
					{children}
				</Cover>
			) : (
				children
			)}
		</PrivateBlockPopover>
	);
}
