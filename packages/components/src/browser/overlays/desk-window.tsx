import { useEvent } from '@veltrane/compose';
import { type KeyboardEvent, useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import type { SheetWindowProps } from '../../sheet/bottom-sheet/sheet-window';
import { BesideText, wantsFocus } from './beside-text';

/** Matches the rows, but not those of a screen that another one covers. */
const ROW = '[role=button][tabindex="0"]:not([inert] *)';

/**
 * The window of a sheet at a desk, where one can write on in the page around it. It doesn't wait until the sheet has
 * sunk, as what is typed or opened next may follow at once.
 */
export function DeskWindow({
	isOpen,
	testID,
	'aria-label': label,
	onShow,
	onRequestClose,
	onLeave,
	onGone,
	children,
}: SheetWindowProps) {
	const [takesFocus] = useState(wantsFocus);
	const show = useEvent(() => onShow?.(undefined!));
	const go = useEvent(() => onGone?.());
	useLayoutEffect(() => (isOpen ? show() : go()), [isOpen, show, go]);
	const close = () => onRequestClose?.(undefined!);
	function handleKey(event: KeyboardEvent<HTMLElement>): void {
		const { key, target, currentTarget } = event;
		const isInside = currentTarget.contains(target as Node);
		if (key === 'Escape' && isInside && !event.nativeEvent.isComposing) {
			event.stopPropagation();
			close();
		}
		const rows = [...currentTarget.querySelectorAll<HTMLElement>(ROW)];
		const place = rows.indexOf(target as HTMLElement);
		if (place < 0 || (key !== 'ArrowDown' && key !== 'ArrowUp')) return;
		event.preventDefault();
		rows.at(key === 'ArrowUp' ? place - 1 : (place + 1) % rows.length)!.focus();
	}
	return createPortal(
		<BesideText
			aria-label={label}
			takesFocus={takesFocus}
			onClose={close}
			onLeave={onLeave}
			items={ROW}
			onKeyDownCapture={handleKey}
			// The click would also press the view from which the sheet was opened.
			onClick={(event) => event.stopPropagation()}
			data-testid={testID}
			className="components-desk-window"
		>
			{children}
		</BesideText>,
		document.body,
	);
}
