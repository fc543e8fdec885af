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

/**
 * Returns the schema of an attribute that is read from a shortcode. Its value is that of the first attribute
 * in `names` that the shortcode has.
 */
export const firstNamed = (...names: string[]) =>
	({
		type: 'string',
		shortcode: ({ named }: { named: Readonly<Record<string, string>> }) =>
			names.map((name) => named[name]).find(Boolean),
	}) as const;
