import { createContext } from 'react';

interface SheetNavigationContext {
	/** The current height of the container, or 0 outside a container. */
	currentHeight: { readonly value: number };
	/** Tells the container how high its current screen is. */
	setHeight: (height: number) => void;
}

export const BottomSheetNavigationContext = createContext<SheetNavigationContext>({
	currentHeight: { value: 0 },
	setHeight() {},
});

export const { Provider: BottomSheetNavigationProvider, Consumer: BottomSheetNavigationConsumer } =
	BottomSheetNavigationContext;
