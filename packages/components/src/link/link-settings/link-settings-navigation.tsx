import { __ } from '@veltrane/i18n';
import { memo } from 'react';

import { BottomSheet } from '../../sheet/bottom-sheet';
import { LinkPickerScreen } from '../link-picker';
import { NavigationContainer, NavigationScreen } from '../../sheet/sheet-navigation';
import { LinkSettingsScreen } from './link-settings-screen';
import type { LinkSettingsScreenProps } from './link-settings-screen';

export interface LinkSettingsNavigationProps extends LinkSettingsScreenProps {
	/** Called when the sheet of the settings has closed. */
	onDismiss?: () => void;
}

const SETTINGS = 'LinkSettingsScreen';

/**
 * Link settings, either in a sheet of their own that includes the link picker, or as rows of the surrounding
 * sheet.
 */
export const LinkSettingsNavigation = memo(function LinkSettingsNavigation({
	onDismiss,
	...props
}: LinkSettingsNavigationProps) {
	if (!props.withBottomSheet) {
		return <LinkSettingsScreen {...props} />;
	}
	return (
		<BottomSheet
			accessibilityLabel={__('Link settings')}
			isVisible={props.isVisible}
			onClose={props.onClose}
			onDismiss={onDismiss}
			testID="link-settings-navigation"
			hideHeader
			hasNavigation
		>
			<NavigationContainer animate main>
				<NavigationScreen name={SETTINGS}>
					<LinkSettingsScreen {...props} />
				</NavigationScreen>
				<NavigationScreen name="linkPicker" isScrollable fullScreen>
					<LinkPickerScreen returnScreenName={SETTINGS} />
				</NavigationScreen>
			</NavigationContainer>
		</BottomSheet>
	);
});
