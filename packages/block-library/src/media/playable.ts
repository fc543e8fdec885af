/** The parts that the definitions of the video and audio blocks share. */
import { createBlobURL } from '@veltrane/block-editor/blob-url';
import { createBlock } from '@veltrane/blocks';
import { spacing } from '../text/supports';

export const supports = {
	anchor: true,
	align: true,
	spacing,
	interactivity: { clientNavigation: true },
};

/**
 * Whether another block could show the media. A stored video may have only the id of a video service instead
 * of an address.
 */
export const hasAddress = ({ src, guid }: { src?: string; guid?: string }): boolean =>
	Boolean(src || !guid);

export const fromOneFile = (kind: 'audio' | 'video') =>
	({
		type: 'files',
		isMatch: (files: readonly Blob[]) =>
			files.length === 1 && files[0]!.type.startsWith(`${kind}/`),
		transform: ([file]: readonly Blob[]) =>
			createBlock(`core/${kind}` as string, { src: createBlobURL(file!) }),
	}) as const;

/** Returns an attribute whose value is the first of these attributes that a shortcode has. */
export const firstNamed = (...names: string[]) =>
	({
		type: 'string',
		shortcode: ({ named }: { named: Readonly<Record<string, string>> }) =>
			names.map((name) => named[name]).find(Boolean),
	}) as const;
