import { useEvent } from '@veltrane/compose';
import { useEffect, useState } from 'react';
import type { ReactNode } from 'react';

export interface DropdownArgs {
	isOpen: boolean;
	onToggle: () => void;
	onClose: () => void;
}

export interface DropdownProps {
	renderToggle: (args: DropdownArgs) => ReactNode;
	renderContent: (args: DropdownArgs) => ReactNode;
	/** Called when the content opens, and when it closes or is unmounted. */
	onToggle?: (isOpen: boolean) => void;
}

/** A toggle, and the content that it opens. */
export function Dropdown({ renderToggle, renderContent, onToggle }: DropdownProps) {
	const [isOpen, setIsOpen] = useState(false);
	const tell = useEvent((isNowOpen: boolean) => onToggle?.(isNowOpen));
	useEffect(() => {
		if (isOpen) {
			tell(true);
			return () => tell(false);
		}
	}, [isOpen, tell]);

	const args: DropdownArgs = {
		isOpen,
		onToggle: () => setIsOpen((wasOpen) => !wasOpen),
		onClose: () => setIsOpen(false),
	};
	return (
		<>
			{renderToggle(args)}
			{isOpen && renderContent(args)}
		</>
	);
}
