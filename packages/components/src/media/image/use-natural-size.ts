import { useEvent, useNetworkConnectivity } from '@veltrane/compose';
import { useEffect, useState } from 'react';
import { Image } from 'react-native';

import type { ImageData } from './picture-size';

/**
 * Returns the size of the picture at an address. Until that is known, the size of the previous picture is
 * returned. Null means that there is no picture.
 */
export function useNaturalSize(
	url: string | undefined,
	onMeasure?: (image: ImageData) => void,
): ImageData | null | undefined {
	const [image, setImage] = useState<ImageData | null>();
	const { isConnected } = useNetworkConnectivity();
	const tell = useEvent((measured: ImageData) => onMeasure?.(measured));

	useEffect(() => {
		if (!url) {
			return;
		}
		let isCurrent = true;
		// Forgets that there was no picture: there may be one at the new address, or now that the phone is
		// back on the network.
		setImage((former) => former ?? undefined);
		Image.getSize(
			url,
			(width, height) => {
				if (isCurrent && width && height) {
					const measured = { aspectRatio: width / height, width, height };
					setImage(measured);
					tell(measured);
				}
			},
			() => {
				if (isCurrent && isConnected) {
					setImage((former) => former ?? null);
				}
			},
		);
		return () => {
			isCurrent = false;
		};
	}, [url, isConnected, tell]);

	return url ? image : undefined;
}
