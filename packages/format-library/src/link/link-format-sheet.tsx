import { BottomSheet, LinkPickerScreen } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { memo } from 'react';
import { BrowserLinkPicker } from './browser-link-picker';
import { LinkFormatSettings } from './link-format-settings';
import { screens } from './screens';
import type { LinkSettingsOptions } from './use-link-settings';

const { NavigationContainer, NavigationScreen } = BottomSheet;

interface LinkFormatSheetProps extends LinkSettingsOptions {
	/**
	 * Whether the sheet opens with the link picker. This is so after the keyboard shortcut, since the user
	 * goes on to type an address.
	 */
	asksForAddress: boolean;
	/** Called when the sheet's closing animation has ended. */
	onDismiss: () => void;
}

/** The sheet with the settings of a link and the picker for its address. */
export const LinkFormatSheet = memo(function LinkFormatSheet({
	asksForAddress,
	onDismiss,
	...settings
}: LinkFormatSheetProps) {
	const { isInBrowser, isVisible, onClose } = settings;
	const rows = (
		<NavigationScreen key={screens.settings} name={screens.settings}>
			<LinkFormatSettings {...settings} />
		</NavigationScreen>
	);
	const picker = (
		<NavigationScreen key={screens.picker} name={screens.picker} isScrollable fullScreen>
			{isInBrowser ? (
				<BrowserLinkPicker onClose={onClose} />
			) : (
				<LinkPickerScreen returnScreenName={screens.settings} />
			)}
		</NavigationScreen>
	);
	return (
		<BottomSheet
			accessibilityLabel={__('Link settings')}
			isVisible={isVisible}
			leavesAtOnce={isInBrowser}
			onClose={onClose}
			onDismiss={onDismiss}
			hideHeader
			hasNavigation
			testID="link-settings-modal"
		>
			<NavigationContainer main animate>
				{asksForAddress ? [picker, rows] : [rows, picker]}
			</NavigationContainer>
		</BottomSheet>
	);
});
