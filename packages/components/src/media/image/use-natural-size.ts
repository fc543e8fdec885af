import { useEvent } from '@veltrane/compose';
import { useEffect, useState } from 'react';
import { Image } from 'react-native';

import type { ImageData } from './picture-size';

/** The size of the picture at an address; until it is known, that of the picture before. */
export function useNaturalSize(
	url: string | undefined,
	onMeasure?: (image: ImageData) => void,
): ImageData | undefined {
	const [image, setImage] = useState<ImageData>();
	const tell = useEvent((measured: ImageData) => onMeasure?.(measured));

	useEffect(() => {
		if (!url) {
			return;
		}
		let isCurrent = true;
		Image.getSize(
			url,
			(width, height) => {
				if (isCurrent && width && height) {
					const measured = { aspectRatio: width / height, width, height };
					setImage(measured);
					tell(measured);
				}
			},
			// The placeholder stays.
			() => {},
		);
		return () => {
			isCurrent = false;
		};
	}, [url, tell]);

	return url ? image : undefined;
}
