import {
	earlierVersion,
	type BlockDeprecation,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';

const toPixels = (size: number | undefined) => (size === undefined ? undefined : `${size}px`);

/** The earlier versions of the spacer. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		supports: { anchor: true },
		attributes: { height: { type: 'number', default: 100 }, width: { type: 'number' } },
		save: ({ attributes: { height, width } }) => (
			<div {...getBlockProps({ style: { height, width }, 'aria-hidden': true })} />
		),
		migrate: ({ height, width, ...attributes }) => ({
			...attributes,
			height: toPixels(height),
			width: toPixels(width),
		}),
	}),
];
