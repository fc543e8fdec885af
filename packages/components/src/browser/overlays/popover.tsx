import { useViewportMatch } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { type ReactNode, type Ref, useMemo, useState } from 'react';
import * as Aria from 'react-aria-components';
import { BesideText, wantsFocus } from './beside-text';
import { HandBack } from './hand-back';

type Side = 'top' | 'bottom' | 'left' | 'right';

export interface PopoverProps {
	/** An element, or a position within an element, such as a range of text. */
	anchor: Element | { contextElement: Element; getBoundingClientRect(): DOMRect } | null;
	/** "left" and "right" are swapped in right-to-left languages. */
	placement?: Side | `${Side}-${'start' | 'end'}`;
	offset?: number;
	/** Whether the popover changes to the opposite side if it has no room. */
	flip?: boolean;
	/** Whether the popover is kept within the window. */
	shift?: boolean;
	/** Whether the popover takes the focus unless the mouse has opened it. If not, the page around it stays usable. */
	focusOnMount?: boolean;
	/** Called at Escape, and when the user presses outside the popover. */
	onClose?: () => void;
	'aria-label'?: string;
	className?: string;
	children?: ReactNode;
	ref?: Ref<HTMLElement>;
}

const SIDES: Readonly<Record<string, string>> = { left: 'start', right: 'end' };
const ENDS: Readonly<Record<string, string>> = { start: 'top', end: 'bottom' };

function toPlacement(placement: string) {
	const [side = '', end] = placement.split('-');
	const words = side in SIDES ? [SIDES[side], ENDS[end ?? '']] : [side, end];
	return words.filter(Boolean).join(' ') as Aria.PopoverProps['placement'];
}

/**
 * Content that floats beside its anchor. Unless `focusOnMount` is false or the mouse has opened it, it keeps the focus
 * inside, and gives it back when it closes.
 */
export function Popover({
	anchor,
	placement = 'bottom-start',
	offset = 4,
	flip = true,
	shift = true,
	focusOnMount = true,
	onClose,
	'aria-label': label = __('Options'),
	className,
	children,
	ref,
}: PopoverProps) {
	const triggerRef = useMemo(
		() => ({ current: anchor && 'contextElement' in anchor ? anchor.contextElement : anchor }),
		[anchor],
	);
	const [isBeside] = useState(() => focusOnMount && !wantsFocus());
	const takesFocus = focusOnMount && !isBeside;
	// A sidebar fills a narrow window, and leaves no room beside it.
	const isBelow = useViewportMatch('medium', '<') && /^(left|right)/.test(placement);
	return (
		anchor && (
			<Aria.Popover
				ref={ref}
				isOpen
				onOpenChange={onClose && (() => onClose())}
				// A press in a dialog that the popover has opened must not close the popover, because the
				// dialog would disappear too.
				shouldCloseOnInteractOutside={(element) =>
					!isBeside && !element.closest('.components-modal__screen-overlay')
				}
				triggerRef={triggerRef}
				getTargetRect={() => anchor.getBoundingClientRect()}
				placement={toPlacement(isBelow ? 'bottom-start' : placement)}
				offset={isBelow ? 4 : offset}
				shouldFlip={flip}
				containerPadding={shift ? 8 : -10_000}
				isNonModal={!takesFocus}
				aria-label={takesFocus ? label : undefined}
				className={clsx('components-popover', className)}
			>
				{isBeside ? (
					<BesideText aria-label={label} onClose={onClose}>
						{children}
					</BesideText>
				) : (
					children
				)}
				{takesFocus && <HandBack />}
			</Aria.Popover>
		)
	);
}
