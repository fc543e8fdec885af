import { BottomSheet, LinkPickerScreen } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { memo } from 'react';
import { LinkFormatSettings } from './link-format-settings';
import { screens } from './screens';
import type { LinkSettingsOptions } from './use-link-settings';

const { NavigationContainer, NavigationScreen } = BottomSheet;

export interface LinkFormatSheetProps extends LinkSettingsOptions {
	/** Called when the sheet's closing animation has ended. */
	onDismiss: () => void;
}

/** The sheet with the settings of a link and the picker for its address. */
export const LinkFormatSheet = memo(function LinkFormatSheet({
	onDismiss,
	...settings
}: LinkFormatSheetProps) {
	return (
		<BottomSheet
			accessibilityLabel={__('Link settings')}
			isVisible={settings.isVisible}
			onClose={settings.onClose}
			onDismiss={onDismiss}
			hideHeader
			hasNavigation
			testID="link-settings-modal"
		>
			<NavigationContainer main animate>
				<NavigationScreen name={screens.settings}>
					<LinkFormatSettings {...settings} />
				</NavigationScreen>
				<NavigationScreen name={screens.picker} isScrollable fullScreen>
					<LinkPickerScreen returnScreenName={screens.settings} />
				</NavigationScreen>
			</NavigationContainer>
		</BottomSheet>
	);
});
