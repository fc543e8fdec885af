import { BottomSheetContext, BottomSheetProvider } from '@veltrane/components';
import { isKeyboardEvent } from '@veltrane/keycodes';
import { type ReactNode, type SyntheticEvent, useContext, useRef, useState } from 'react';
import { IsInPage } from '../../edit-context/is-in-page';
import { SettingsScreens } from '../../inspector/block-settings-sheet/settings-sheet';
import { InspectorControls } from '../../inspector/inspector-controls';

/** Shows the rows that a block has in the phone's settings sheet, in a browser's sidebar. */
export function SheetRows(): ReactNode {
	const outside = useContext(BottomSheetContext);
	const atClosing = useRef<(() => void) | null>(null);
	const [sheet] = useState(() => ({
		...outside,
		isInPage: true,
		onHandleClosingBottomSheet: (handler: typeof atClosing.current) =>
			void (atClosing.current = handler),
	}));
	/** Stores the typed text when a field loses the focus. On a phone, the sheet does that when it closes. */
	const storeTexts = ({ target }: SyntheticEvent) =>
		target instanceof HTMLInputElement && atClosing.current?.();
	return (
		<InspectorControls.Slot>
			{(fills) =>
				fills.length > 0 && (
					<IsInPage value>
						<BottomSheetProvider value={sheet}>
							<div
								role="presentation"
								onBlur={storeTexts}
								// The typed text is also stored before the shortcuts for save and undo, so
								// that the save includes it and the undo reverts it first.
								onKeyDownCapture={(event) =>
									['s', 'z'].some((key) => isKeyboardEvent.primary(event.nativeEvent, key)) &&
									storeTexts(event)
								}
							>
								<SettingsScreens>{fills}</SettingsScreens>
							</div>
						</BottomSheetProvider>
					</IsInPage>
				)
			}
		</InspectorControls.Slot>
	);
}
