import { createContext } from 'react';
import type { PanGesture } from 'react-native-gesture-handler';

/** What a surface gives to the triggers on it. */
interface DragSurface {
	/** Follows the finger once a trigger has activated it. */
	pan: PanGesture;
	/** What the next drag is to carry. */
	draggedId: { value: string };
}

export const DragSurfaceContext = createContext<DragSurface | null>(null);
