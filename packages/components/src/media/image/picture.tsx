import FastImage from '@d11/react-native-fast-image';
import type { ImageStyle as FastImageStyle } from '@d11/react-native-fast-image';
import { useLoadAgain } from '@veltrane/compose';
import { Image, Platform, StyleSheet } from 'react-native';
import type { ImageStyle, StyleProp } from 'react-native';

import type { PictureLayout } from './picture-size';
import { useUploadedCopy } from './use-uploaded-copy';

interface PictureProps extends Pick<PictureLayout, 'resizeMode'> {
	url?: string;
	style?: StyleProp<ImageStyle>;
	/** Uses the view that caches pictures for longer. This has an effect on iOS only. */
	isCached?: boolean;
	resizeMethod?: 'scale';
}

/** A picture without a frame, messages or buttons. */
export function Picture({ url, ...props }: PictureProps) {
	const { key, copyUrl, showCopy, ...shown } = useUploadedCopy(url);
	return (
		<>
			<PlatformImage key={key} {...shown} {...props} testID={`network-image-${shown.url}`} />
			{copyUrl && (
				<PlatformImage
					key={`copy of ${key}`}
					{...props}
					url={copyUrl}
					onLoad={showCopy}
					style={styles.hidden}
				/>
			)}
		</>
	);
}

interface PlatformImageProps extends PictureProps {
	testID?: string;
	onLoad?: () => void;
}

function PlatformImage({ url, isCached, style, resizeMethod, ...props }: PlatformImageProps) {
	const source = { uri: url };
	const [key, onError] = useLoadAgain();
	return isCached && Platform.OS === 'ios' ? (
		<FastImage
			key={key}
			{...props}
			onError={onError}
			source={source}
			style={style as StyleProp<FastImageStyle>}
		/>
	) : (
		<Image
			key={key}
			{...props}
			onError={onError}
			source={source}
			style={style}
			resizeMethod={resizeMethod}
			// With a fade, the background would be visible between a local file and its uploaded copy.
			fadeDuration={0}
		/>
	);
}

const styles = StyleSheet.create({
	hidden: { position: 'absolute', width: 1, height: 1, opacity: 0 },
});
