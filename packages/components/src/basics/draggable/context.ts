import { createContext } from 'react';
import type { PanGesture } from 'react-native-gesture-handler';

/** What a `Draggable` shares with the triggers inside it. */
interface DragSurface {
	/** The gesture that follows the finger once a trigger has activated it. */
	pan: PanGesture;
	/** The id of the trigger that the next drag carries. */
	draggedId: { value: string };
}

export const DragSurfaceContext = createContext<DragSurface | null>(null);
