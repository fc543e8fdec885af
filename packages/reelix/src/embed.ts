// Creates embeds of hosted videos, and the class names that give an embed's aspect ratio.
import { type Block, type BlockAttributeValues, createBlock, getBlockType } from '@veltrane/blocks';
import { createBody } from '@veltrane/html';
import { clsx } from 'clsx';
import { isReelixPage } from './address/guid';

export const DEFAULT_EMBED_BLOCK: string = 'core/embed';

/**
 * Creates an embed block for a page of the service. Returns undefined for any other address, or if the embed
 * block isn't registered.
 */
export function createReelixEmbedBlock({
	attributes,
}: {
	attributes: BlockAttributeValues & { url?: string };
}): Block | undefined {
	if (!attributes.url || !isReelixPage(attributes.url) || !getBlockType(DEFAULT_EMBED_BLOCK)) {
		return undefined;
	}
	return createBlock(DEFAULT_EMBED_BLOCK, {
		...attributes,
		providerNameSlug: 'reelix',
		responsive: true,
	});
}

/** The known aspect ratios, width divided by height, in descending order. */
export const ASPECT_RATIOS = [
	{ ratio: '2.33', className: 'vt-embed-aspect-21-9' },
	{ ratio: '2.00', className: 'vt-embed-aspect-18-9' },
	{ ratio: '1.77', className: 'vt-embed-aspect-16-9' },
	{ ratio: '1.33', className: 'vt-embed-aspect-4-3' },
	{ ratio: '1.00', className: 'vt-embed-aspect-1-1' },
	{ ratio: '0.56', className: 'vt-embed-aspect-9-16' },
	{ ratio: '0.50', className: 'vt-embed-aspect-1-2' },
] as const;

export const removeAspectRatioClasses = (classes = ''): string =>
	clsx(
		classes
			.split(/\s+/)
			.filter((name) => !/^vt-(embed-aspect-\d+-\d+|has-aspect-ratio)$/.test(name)),
	);

/**
 * Replaces the aspect-ratio classes by those for the first `<iframe>` in the markup. If `allowResponsive` is
 * false, the classes are only removed. If the frame has no size, or is narrower than all known ratios, the
 * classes stay.
 */
export function getClassNames(html: string, classes = '', allowResponsive = true): string {
	if (!allowResponsive) {
		return removeAspectRatioClasses(classes);
	}
	const frame = createBody(html).querySelector('iframe');
	const side = (name: string) => Number(frame?.getAttribute(name)) || NaN;
	const ratio = Number((side('width') / side('height')).toFixed(2));
	const shape = ASPECT_RATIOS.find((known) => Number(known.ratio) <= ratio);
	return shape
		? clsx(removeAspectRatioClasses(classes), shape.className, 'vt-has-aspect-ratio')
		: classes;
}
