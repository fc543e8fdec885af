import { Dropdown, Picker, type PickerHandle, type PickerOption } from '@veltrane/components';
import { useDispatch, useRegistry } from '@veltrane/data/react';
import { __, perLocale } from '@veltrane/i18n';
import { insertAfter, insertBefore, plusCircle, plusCircleFilled } from '@veltrane/icons';
import { type ReactNode, useRef, useState } from 'react';
import { BlockInsertionIndicator } from './insertion-indicator';
import { store } from '../store';
import { AddBlockButton } from './add-block-button';
import { ageBlockTypes } from './menu/block-type-impressions';
import { insertFromMenu } from './menu/insert-from-menu';
import {
	type InserterPlace,
	type Insertion,
	type InsertionOption,
	getInsertionPosition,
} from './insertion-position';
import { InserterMenu } from './menu/inserter-menu';
import { useAnnouncement } from './use-announcement';

export interface InserterToggleProps {
	isOpen: boolean;
	disabled: boolean;
	/** Opens the menu, which will insert at the default position. */
	onToggle: () => void;
	/** Lets the user choose the position before the menu opens. */
	onLongPress: () => void;
}

export interface InserterProps extends InserterPlace {
	disabled?: boolean;
	/** While the menu is open, shows a line in place of the toggle where the block will be inserted. */
	showSeparator?: boolean;
	renderToggle?: (props: InserterToggleProps) => ReactNode;
	/** Called when the menu has opened, and when it has closed or was unmounted. */
	onToggle?: (isOpen: boolean) => void;
}

type Option = PickerOption<InsertionOption>;

const getOptions = perLocale((): Readonly<Record<InsertionOption, Omit<Option, 'value'>>> => ({
	start: { label: __('Add To Beginning'), icon: insertBefore },
	before: { label: __('Add Block Before'), icon: plusCircle },
	replace: { label: __('Replace Current Block'), icon: plusCircleFilled },
	after: { label: __('Add Block After'), icon: plusCircle },
	end: { label: __('Add To End'), icon: insertAfter },
}));

const renderAddBlockButton = (props: InserterToggleProps) => <AddBlockButton {...props} />;

/**
 * A button that adds a block: it determines the position, and opens the menu of blocks that can be inserted
 * there.
 */
export function Inserter({
	rootClientId,
	clientId,
	isAppender,
	disabled = false,
	showSeparator = false,
	renderToggle = renderAddBlockButton,
	onToggle,
}: InserterProps): ReactNode {
	const registry = useRegistry();
	const { hideInsertionPoint } = useDispatch(store);
	const picker = useRef<PickerHandle>(null);
	const [options, setOptions] = useState<readonly Option[]>([]);
	/** Kept until the menu's closing animation has ended. */
	const [insertion, setInsertion] = useState<Insertion>();
	const announce = useAnnouncement();

	// Computed at a tap and not at each render, as the post changes with every key stroke.
	const getPosition = () =>
		getInsertionPosition(registry.select, { rootClientId, clientId, isAppender });
	const chooseOption = () => {
		setOptions(
			[...getPosition().options.keys()].map((value) => ({ value, ...getOptions()[value] })),
		);
		picker.current?.presentPicker();
	};

	return (
		<Dropdown
			onToggle={(isOpen) => {
				if (!isOpen) {
					ageBlockTypes(registry);
				}
				onToggle?.(isOpen);
				announce(
					isOpen
						? __('Scrollable block menu opened. Select a block.')
						: __('Scrollable block menu closed.'),
				);
			}}
			renderToggle={({ isOpen, onToggle: toggle, onClose }) => {
				const open = (place: Insertion) => {
					setInsertion(place);
					// The sheet takes a moment to cover the button. The second of two quick taps must not close it.
					if (!isOpen) toggle();
				};
				return (
					<>
						{isOpen && showSeparator ? (
							<BlockInsertionIndicator />
						) : (
							<>
								{renderToggle({
									isOpen,
									disabled,
									onToggle: () => open(getPosition().default),
									onLongPress: chooseOption,
								})}
								<Picker
									ref={picker}
									hideCancelButton
									leftAlign
									options={options}
									onChange={(option) => open(getPosition().options.get(option)!)}
								/>
							</>
						)}
						{/* The menu isn't the dropdown's content, as that disappears at once when it closes,
						   while the sheet slides out. */}
						{insertion && (
							<InserterMenu
								isOpen={isOpen}
								insertion={insertion}
								onSelect={(block) => {
									insertFromMenu(registry, insertion, block);
									onClose();
								}}
								onDismiss={() => {
									hideInsertionPoint();
									onClose();
								}}
								onGone={() => setInsertion(undefined)}
							/>
						)}
					</>
				);
			}}
			renderContent={() => null}
		/>
	);
}
