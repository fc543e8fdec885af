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
	/** Opens the menu for the usual place. */
	onToggle: () => void;
	/** Has the user choose the place first. */
	onLongPress: () => void;
}

export interface InserterProps extends InserterPlace {
	disabled?: boolean;
	/** Shows in place of the toggle where the block will go, while the menu is open. */
	showSeparator?: boolean;
	renderToggle?: (props: InserterToggleProps) => ReactNode;
	/** Told when the menu has opened, and when it has closed or gone away. */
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

/** A button that adds a block: it fixes the place, and opens the menu of what may go there. */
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
	/** There until the menu has left the screen. */
	const [insertion, setInsertion] = useState<Insertion>();
	const announce = useAnnouncement();

	// Asked for at a tap, not kept up to date: the post changes with every key stroke.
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
					toggle();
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
						{/* Not the dropdown's content: that goes at once, and a sheet slides away. */}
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
