import { BottomSheetContext, BottomSheetProvider } from '@veltrane/components';
import { type ReactNode, useContext, useRef, useState } from 'react';
import { IsInPage } from '../../edit-context/is-in-page';
import { SettingsScreens } from '../../inspector/block-settings-sheet/settings-sheet';
import { InspectorControls } from '../../inspector/inspector-controls';

/** The rows that a block has for a phone's sheet. */
export function SheetRows(): ReactNode {
	const outside = useContext(BottomSheetContext);
	const atClosing = useRef<(() => void) | null>(null);
	const [sheet] = useState(() => ({
		...outside,
		onHandleClosingBottomSheet: (handler: typeof atClosing.current) =>
			void (atClosing.current = handler),
	}));
	return (
		<InspectorControls.Slot>
			{(fills) =>
				fills.length > 0 && (
					<IsInPage value>
						<BottomSheetProvider value={sheet}>
							<div
								role="presentation"
								// The texts that a sheet would have stored as it closes.
								onBlur={({ target }) => target instanceof HTMLInputElement && atClosing.current?.()}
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
