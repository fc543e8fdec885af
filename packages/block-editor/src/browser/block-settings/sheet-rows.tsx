import { BottomSheetContext, BottomSheetProvider } from '@veltrane/components';
import { isKeyboardEvent } from '@veltrane/keycodes';
import { type ReactNode, type SyntheticEvent, useContext, useRef, useState } from 'react';
import { IsInPage } from '../../edit-context/is-in-page';
import { SettingsScreens } from '../../inspector/block-settings-sheet/settings-sheet';
import { InspectorControls } from '../../inspector/inspector-controls';

/** The rows that a block has for a phone's sheet. */
export function SheetRows(): ReactNode {
	const outside = useContext(BottomSheetContext);
	const atClosing = useRef<(() => void) | null>(null);
	const [sheet] = useState(() => ({
		...outside,
		isInPage: true,
		onHandleClosingBottomSheet: (handler: typeof atClosing.current) =>
			void (atClosing.current = handler),
	}));
	/** The texts that a sheet would have stored as it closes. */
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
								// Saving takes them along, and undoing begins with them.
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
