import { type ComponentType, createContext, createElement, useContext } from 'react';
import { Modal, type ModalProps } from 'react-native';

export interface SheetWindowProps extends ModalProps {
	/** Whether the sheet is open. On a phone, the window stays until the sheet has sunk. */
	isOpen?: boolean;
	/** Closes the sheet when the user goes on in the page around it, which only a window at a desk lets them do. */
	onLeave?: () => void;
	/** Must be called once the window has gone, unless the sheet is to sink before. */
	onGone?: () => void;
}

const Kind = createContext<ComponentType<SheetWindowProps>>(Modal);

/** Replaces the system's window, in which all sheets rise on a phone. */
export const SheetWindowProvider = Kind.Provider;

/** Whether the page around a sheet waits until the sheet is closed, and has to look like that. */
export const useIsModal = () => useContext(Kind) === Modal;

/** The window in which a sheet rises. */
export const SheetWindow = (props: SheetWindowProps) => createElement(useContext(Kind), props);
