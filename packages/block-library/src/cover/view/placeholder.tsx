import {
	InspectorControls,
	IsInPage,
	MediaPlaceholder,
	useMobileGlobalStylesColors,
} from '@veltrane/block-editor';
import { BottomSheetContext, ColorPalette, ColorPicker } from '@veltrane/components';
import { useEvent, useScreenReaderState } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { cover as icon } from '@veltrane/icons';
import { type ReactNode, useContext, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { ALLOWED_MEDIA_TYPES, COVER_DEFAULT_HEIGHT, type CoverMedia } from '../shared';

const COLORS_AT_HAND = 4;

interface CoverPlaceholderProps {
	/** The custom colour that the user is choosing. */
	customColor?: string;
	isMixing: boolean;
	onMixing: (isMixing: boolean) => void;
	onColor: (color?: string) => void;
	onMedia: (media: CoverMedia) => void;
	onFocus: () => void;
}

/** Offers a picture, a video or a colour for a new cover. */
export function CoverPlaceholder(props: CoverPlaceholderProps): ReactNode {
	const { customColor, isMixing, onColor, onFocus, onMedia, onMixing } = props;
	const registry = useRegistry();
	const colors = useMobileGlobalStylesColors();
	const isScreenReaderOn = useScreenReaderState();
	const isInPage = useContext(IsInPage);
	return (
		<>
			{isMixing && (
				<InspectorControls>
					<ColorMixer {...props} />
				</InspectorControls>
			)}
			<MediaPlaceholder
				allowedTypes={ALLOWED_MEDIA_TYPES}
				labels={{ title: __('Cover') }}
				icon={icon}
				height={COVER_DEFAULT_HEIGHT}
				backgroundColor={customColor || undefined}
				hideContent={Boolean(customColor)}
				onSelect={onMedia}
				onFocus={onFocus}
			>
				<View style={styles.palette} pointerEvents={isScreenReaderOn ? 'none' : 'auto'}>
					<ColorPalette
						defaultSettings={{ colors: colors.slice(0, COLORS_AT_HAND), allColors: colors }}
						setColor={(color) => {
							onFocus();
							onColor(color);
						}}
						// A custom colour is chosen in the settings sheet, which doesn't exist in a browser.
						enableCustomColor={!isInPage}
						onCustomPress={() => {
							onFocus();
							onMixing(true);
							registry.dispatch('core/edit-post')?.openGeneralSidebar('edit-post/block');
						}}
						shouldShowCustomLabel={false}
						shouldShowCustomVerticalSeparator={false}
						customColorIndicatorStyles={styles.color}
						shouldEnableBottomSheetScroll={() => {}}
					/>
				</View>
			</MediaPlaceholder>
		</>
	);
}

/** The colour picker in the settings sheet. */
function ColorMixer({ customColor, onColor, onMixing }: CoverPlaceholderProps): ReactNode {
	const registry = useRegistry();
	const sheet = useContext(BottomSheetContext);
	// Called when the sheet has closed. Only then may the cover appear, because it opens the keyboard.
	const finish = useEvent(() => onMixing(false));
	useEffect(() => finish, [finish]);
	return (
		<ColorPicker
			{...sheet}
			setColor={onColor}
			onNavigationBack={() => registry.dispatch('core/edit-post')?.closeGeneralSidebar()}
			bottomLabelText={customColor?.toUpperCase() || __('Select a color')}
		/>
	);
}

const styles = StyleSheet.create({
	// Reaches across the placeholder's padding. Otherwise the last colour would be cut off on a small phone.
	palette: { minHeight: 50, marginTop: 8, marginHorizontal: -12 },
	// Closer together than in a sheet, so that all colours fit between the edges of a small phone.
	color: { marginStart: 2, marginEnd: 2 },
});
