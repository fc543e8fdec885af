/** What the definitions of videos and sounds have in common. */
import { createBlobURL } from '@veltrane/block-editor/blob-url';
import { createBlock } from '@veltrane/blocks';
import { spacing } from '../text/supports';

export const supports = {
	anchor: true,
	align: true,
	spacing,
	interactivity: { clientNavigation: true },
};

/** A film that was read from a post may be known to a video service alone: no other block could show it. */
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

/** An attribute that is the first which a shortcode has of these. */
export const firstNamed = (...names: string[]) =>
	({
		type: 'string',
		shortcode: ({ named }: { named: Readonly<Record<string, string>> }) =>
			names.map((name) => named[name]).find(Boolean),
	}) as const;
