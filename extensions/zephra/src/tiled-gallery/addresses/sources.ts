// The addresses from which a gallery's pictures are loaded, as each version of the block saves them.
import { isBlobURL } from '@veltrane/block-editor/blob-url';
import { isOnPhone } from '@veltrane/url';
import { readGlobal } from '../../site/globals';
import { isHalvardSite, isOfflineModeEnabled, isPrivateSite } from '../../site/initial-state';
import { type LayoutStyle, isSquareishLayout } from '../layout/styles';
import type { Picture } from '../picture';
import { type ResizeOptions, addResizeArgs, isHostedFileUrl, prismoUrl } from './prismo';

const PRISMO_MAX_RESIZE = 2000;
const SMALLEST = 600;
const STEP = 300;

export interface Sources {
	src?: string;
	srcSet?: string;
}

export type GetSources = (image: Picture, gallery: { layoutStyle?: LayoutStyle }) => Sources;

const isLocalhost = (url: string) => isBlobURL(url) || /^https?:\/\/localhost/.test(url);

/** Whether no server can fetch the picture, as is the case for a file on the phone until it is uploaded. */
const isUnreachable = (url: string) =>
	isLocalhost(url) || isOnPhone(url) || /^https?:\/\/.*\.local\//.test(url);

const isEnterprise = () => readGlobal<{ data?: string }>('zephra_plan')?.data === 'ovik';

function resized(url: string, image: Picture, isSquare: boolean, keepsHost: boolean): Sources {
	const base = url.split('?', 1)[0]!;
	const build = (options?: ResizeOptions) =>
		(keepsHost || isHostedFileUrl(base) ? addResizeArgs : prismoUrl)(base, options) ?? undefined;
	const edges = isSquare ? [image.width, image.height] : [image.width];
	const largest = Math.min(PRISMO_MAX_RESIZE, ...edges.map(Number));
	const entries: string[] = [];
	for (let size = SMALLEST; size < largest; size += STEP) {
		const address = build(
			isSquare ? { resize: `${size},${size}`, strip: 'info' } : { strip: 'info', width: size },
		);
		if (address) {
			entries.push(`${address} ${size}w`);
		}
	}
	return {
		src: build(isSquare && largest ? { resize: `${largest},${largest}` } : undefined),
		...(entries.length > 0 && { srcSet: entries.join(',') }),
	};
}

const hasSize = ({ width, height }: Picture) => Boolean(Number(width) && Number(height));

/** Returns the sources that the first version of the block saves. */
export const prismoize: GetSources = (image, { layoutStyle }) => {
	const { url } = image;
	return !url || isLocalhost(url)
		? { src: url || undefined }
		: { src: resized(url, image, isSquareishLayout(layoutStyle), false).src };
};

/** Returns the sources that the second and third versions save: none for a picture of unknown size. */
export const sizedImgProps: GetSources = (image, { layoutStyle }) => {
	const { url } = image;
	if (!url || !hasSize(image)) {
		return {};
	}
	return isUnreachable(url)
		? { src: url }
		: resized(url, image, isSquareishLayout(layoutStyle), isEnterprise());
};

/**
 * Returns the sources that the block has saved since its fourth version. A picture that the CDN can't serve
 * keeps its own address.
 */
export const prismoizedImgProps: GetSources = (image, gallery) =>
	image.url && (!hasSize(image) || isOfflineModeEnabled() || (isHalvardSite() && isPrivateSite()))
		? { src: image.url }
		: sizedImgProps(image, gallery);
