import { useEvent, useNetworkConnectivity } from '@veltrane/compose';
import { useEffect, useState } from 'react';
import { Image } from 'react-native';

import type { ImageData } from './picture-size';

/** The size of the picture at an address; until it is known, that of the picture before. Null where there is none. */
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
		// Whether there is one at this address is yet to be seen, and once more when the phone is back on the network.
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
