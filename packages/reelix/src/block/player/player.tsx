import { Icon, SandBox } from '@veltrane/components';
import { requestEmbedFullscreenPreview } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { getPreviewUrl } from '../../address/player-url';
import { DOMAIN } from '../../constants';
import { ReelixIcon } from '../../icons';
import { usePlaybackToken } from '../../service/use-reply';
import type { ReelixAttributes } from '../metadata';
import { addTokenToIframeSource } from './add-token';
import { useSettlingPreview } from './use-preview';

const DEFAULT_PLAYER_ASPECT_RATIO = 16 / 9;

interface ReelixPlayerProps {
	attributes: ReelixAttributes;
	isSelected: boolean;
}

/** The service's player for the video of a block. A placeholder covers the player until it is ready. */
export function ReelixPlayer({ attributes, isSelected }: ReelixPlayerProps): ReactNode {
	const isAndroid = Platform.OS === 'android';
	const [isLoaded, setIsLoaded] = useState(false);
	const [isReady, setIsReady] = useState(false);
	const { preview, isSettled } = useSettlingPreview(getPreviewUrl(attributes), isLoaded);
	const html = addTokenToIframeSource(preview.html ?? '', usePlaybackToken(attributes.guid));
	const [width, height] = [Number(preview.width), Number(preview.height)];
	const aspectRatio = width > 0 && height > 0 ? width / height : DEFAULT_PLAYER_ASPECT_RATIO;

	const pageStyles = useMemo(
		() => [`iframe { display: block; height: auto !important; aspect-ratio: ${aspectRatio}; }`],
		[aspectRatio],
	);
	const onWindowEvents = useMemo(
		() => ({
			message({ event, state }: Readonly<Record<string, unknown>>) {
				if (event === 'reelix_ready') {
					setIsReady(true);
				} else if (event === 'reelix_loading_state') {
					setIsLoaded(state === 'loaded');
				}
			},
		}),
		[],
	);
	const noteReady = useCallback(() => setIsReady(true), []);

	return (
		<View style={[styles.player, { aspectRatio }]} pointerEvents={isSelected ? 'auto' : 'none'}>
			{html !== '' && (
				<SandBox
					html={html}
					styles={pageStyles}
					viewportProps="user-scalable=0"
					onWindowEvents={onWindowEvents}
					onLoadEnd={isAndroid ? noteReady : undefined}
					testID="reelix-player"
				/>
			)}
			{html !== '' && isAndroid && (
				<Pressable
					accessibilityRole="button"
					accessibilityLabel={__('Play')}
					disabled={!isSelected}
					onPress={() => requestEmbedFullscreenPreview(html, attributes.title ?? '')}
					style={StyleSheet.absoluteFill}
				/>
			)}
			{(!isReady || (isLoaded && !isSettled)) && (
				<View style={styles.overlay}>
					<Icon icon={ReelixIcon} size={100} style={styles.onBlack} />
					<Text style={styles.onBlack}>{__('Loading', DOMAIN)}</Text>
				</View>
			)}
		</View>
	);
}

const styles = StyleSheet.create({
	player: { width: '100%', overflow: 'hidden', backgroundColor: '#000' },
	overlay: {
		...StyleSheet.absoluteFill,
		alignItems: 'center',
		justifyContent: 'space-evenly',
		backgroundColor: '#000',
	},
	onBlack: { color: '#fff' },
});
