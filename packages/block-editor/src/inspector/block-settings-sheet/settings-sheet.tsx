import {
	BottomSheet,
	type BottomSheetProps,
	ColorSettings,
	FocalPointSettingsPanel,
	LinkPickerScreen,
	PanelBody,
} from '@veltrane/components';
import { useDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { store } from '../../store';
import {
	useMobileGlobalStylesColors,
	useMultipleOriginColorsAndGradients,
} from '../../styles/global-styles';
import { InspectorAdvancedControls, InspectorControls } from '../inspector-controls';
import { ImageLinkDestinationsScreen } from './image-link-destinations-screen';
import { blockSettingsScreens as screens } from './screens';

const { NavigationContainer, NavigationScreen, SubSheet } = BottomSheet;

const styles = StyleSheet.create({ content: { paddingHorizontal: 0 } });

export type SettingsSheetProps = BottomSheetProps & { url?: string };

interface SettingsScreensProps {
	/** The content of the first screen. */
	children?: ReactNode;
	url?: string;
}

/** The screens of the block settings sheet: the block's own settings, and the screens that all blocks share. */
export const SettingsScreens = ({ children, url }: SettingsScreensProps): ReactNode => (
	<NavigationContainer main animate>
		<NavigationScreen name={screens.settings}>{children}</NavigationScreen>
		<NavigationScreen name={SubSheet.screenName}>
			<SubSheet.Slot />
		</NavigationScreen>
		<NavigationScreen name={screens.color}>
			<ColorScreen />
		</NavigationScreen>
		<NavigationScreen name={screens.focalPoint} fullScreen>
			<FocalPointSettingsPanel />
		</NavigationScreen>
		<NavigationScreen name={screens.linkPicker} fullScreen isScrollable>
			<LinkPickerScreen returnScreenName={screens.settings} />
		</NavigationScreen>
		<NavigationScreen name={screens.imageLinkDestinations}>
			<ImageLinkDestinationsScreen url={url} />
		</NavigationScreen>
	</NavigationContainer>
);

/** The sheet that shows the controls which the selected block has added to its settings. */
export function SettingsSheet(props: SettingsSheetProps): ReactNode {
	return (
		<BottomSheet
			accessibilityLabel={__('Block settings')}
			hideHeader
			hasNavigation
			changesPage
			contentStyle={styles.content}
			testID="block-settings-modal"
			{...props}
		>
			<SettingsScreens url={props.url}>
				<InspectorControls.Slot />
				<AdvancedSettingsPanel />
			</SettingsScreens>
		</BottomSheet>
	);
}

const AdvancedSettingsPanel = (): ReactNode => (
	<InspectorAdvancedControls.Slot>
		{(fills) => fills.length > 0 && <PanelBody title={__('Advanced')}>{fills}</PanelBody>}
	</InspectorAdvancedControls.Slot>
);

function ColorScreen(): ReactNode {
	const settings = useMultipleOriginColorsAndGradients();
	const allAvailableColors = useMobileGlobalStylesColors();
	const { __unstableMarkLastChangeAsPersistent: endUndoStep } = useDispatch(store);
	// Closing the screen ends the undo step: all colours of a block are in one attribute, so the next change
	// of a colour would otherwise belong to the same step.
	useEffect(() => () => void endUndoStep(), [endUndoStep]);
	return <ColorSettings defaultSettings={{ ...settings, allAvailableColors }} />;
}
