import { type PointerEvent, useRef } from 'react';

/**
 * How far the mouse must move before a drag begins, in pixels. A shorter movement is a click, or selects
 * digits.
 */
const THRESHOLD = 12;
const PIXELS_PER_STEP = 2;

/**
 * Returns event handlers with which the mouse drags a field's number up and down. `from` is the number at the
 * start of the drag.
 */
export function useNumberDrag(value: number, onDrag: (from: number, steps: number) => void) {
	const press = useRef<{ from: number; y: number; isDragging: boolean }>(undefined);
	return {
		onPointerDown({ currentTarget, pointerId, pointerType, button, clientY }: PointerEvent): void {
			// A finger scrolls the page instead.
			if (pointerType !== 'mouse' || button !== 0) return;
			press.current = { from: value, y: clientY, isDragging: false };
			currentTarget.setPointerCapture(pointerId);
		},
		onPointerMove({ clientY }: PointerEvent): void {
			if (!press.current) return;
			const rise = press.current.y - clientY;
			press.current.isDragging ||= Math.abs(rise) > THRESHOLD;
			if (press.current.isDragging) onDrag(press.current.from, Math.round(rise / PIXELS_PER_STEP));
		},
		onLostPointerCapture(): void {
			press.current = undefined;
		},
	};
}
