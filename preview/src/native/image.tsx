/*
 * Wraps the image components of react-native-web so that callers can keep using phone addresses,
 * which `loadable` translates only when a picture is rendered, measured or prefetched.
 */
import { createElement } from 'react';
import {
	Image as WebImage,
	ImageBackground as WebImageBackground,
	type ImageBackgroundProps,
	type ImageProps,
	type ImageSourcePropType,
} from 'react-native-web';

import { loadable } from './files';

function shown(source: ImageSourcePropType | undefined): ImageSourcePropType | undefined {
	// Sources without an address of their own, such as asset numbers, pass through untouched.
	if (typeof source !== 'object' || !('uri' in source) || !source.uri) return source;
	// Copies the source, so the caller's object keeps the phone address.
	return { ...source, uri: loadable(source.uri) };
}

type Size = { width: number; height: number };

function getSize(
	uri: string,
	success?: (width: number, height: number) => void,
	failure?: (error: unknown) => void,
): Promise<Size> | void {
	const size = new Promise<Size>((resolve, reject) => {
		WebImage.getSize(loadable(uri), (width, height) => resolve({ width, height }), reject);
	});
	if (!success) return size;
	// With a success callback nothing is returned, so the empty default handler keeps a failed
	// load from becoming an unhandled rejection.
	size.then(({ width, height }) => success(width, height), failure ?? (() => {}));
}

/** A picture, which can also be a file that only the simulated phone has. */
export const Image = Object.assign(
	({ source, ...props }: ImageProps) =>
		createElement(WebImage, { ...props, source: shown(source) }),
	{
		getSize,
		getSizeWithHeaders: (uri: string, _headers: object, ...rest: never[]) => getSize(uri, ...rest),
		prefetch: (uri: string) => WebImage.prefetch(loadable(uri)),
		queryCache: (uris: string[]) => WebImage.queryCache!(uris),
		resolveAssetSource: (source: ImageSourcePropType) => source,
	},
);

export const ImageBackground = ({ source, ...props }: ImageBackgroundProps) =>
	createElement(WebImageBackground, { ...props, source: shown(source) });
