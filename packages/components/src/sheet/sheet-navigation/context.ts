import { createContext } from 'react';

interface SheetNavigationContext {
	/** The container's height at this moment; 0 outside a container. */
	currentHeight: { readonly value: number };
	/** Asks the container to be as high as a screen. */
	setHeight: (height: number) => void;
}

export const BottomSheetNavigationContext = createContext<SheetNavigationContext>({
	currentHeight: { value: 0 },
	setHeight() {},
});

export const { Provider: BottomSheetNavigationProvider, Consumer: BottomSheetNavigationConsumer } =
	BottomSheetNavigationContext;
