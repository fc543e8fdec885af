import { type PointerEvent, useRef } from 'react';

/** In pixels: less is a click, or the selecting of digits. */
const THRESHOLD = 12;
const PIXELS_PER_STEP = 2;

/** Handlers with which a mouse pulls a field's number up or down from what it was when pressed. */
export function useNumberDrag(value: number, onDrag: (from: number, steps: number) => void) {
	const press = useRef<{ from: number; y: number; isDragging: boolean }>(undefined);
	return {
		onPointerDown({ currentTarget, pointerId, pointerType, button, clientY }: PointerEvent): void {
			// A finger scrolls.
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
