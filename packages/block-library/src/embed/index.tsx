import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	earlierVersion,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import { hasText } from '../media/markup';
import { embedContentIcon } from './icons';
import { transforms } from './transforms';
import { getVariations } from './variations';

const ofContent = { __experimentalRole: 'content' } as const;

export const metadata = {
	apiVersion: 3,
	name: 'core/embed',
	title: 'Embed',
	category: 'embed',
	description:
		'Add a block that displays content pulled from other sites, like Twitter or YouTube.',
	textdomain: 'default',
	attributes: {
		url: { type: 'string', ...ofContent },
		caption: { type: 'rich-text', source: 'rich-text', selector: 'figcaption', ...ofContent },
		type: { type: 'string', ...ofContent },
		providerNameSlug: { type: 'string', ...ofContent },
		// `allowResponsive` is the user's choice, and `responsive` says whether the provider's content can be
		// resized.
		allowResponsive: { type: 'boolean', default: true },
		responsive: { type: 'boolean', default: false, ...ofContent },
		previewable: { type: 'boolean', default: true, ...ofContent },
	},
	supports: { align: true, spacing: { margin: true }, interactivity: { clientNavigation: true } },
	editorStyle: 'vt-block-embed-editor',
	style: 'vt-block-embed',
} as const satisfies BlockMetadata;

export type EmbedAttributes = AttributesOf<typeof metadata.attributes>;

const getTypeClasses = ({ type }: EmbedAttributes): string =>
	clsx('vt-block-embed', type && `is-type-${type}`);

/** Puts the address on a line of its own, which is how the site finds the address. */
const onOwnLine = (url: string): string => `\n${url}\n`;

const saveCaption = ({ caption }: EmbedAttributes, className?: string): ReactNode =>
	hasText(caption) && (
		<figcaption className={className}>
			<RawHTML>{String(caption)}</RawHTML>
		</figcaption>
	);

const saveInWrapper = (url: string): ReactNode => (
	<div className="vt-block-embed__wrapper">{onOwnLine(url)}</div>
);

/**
 * Returns an earlier version of the block. The classes for the provider are read as the user's own classes,
 * and may contain a former name of the provider. So they are removed.
 */
const earlierForm = (saveAddress: (url: string) => ReactNode) =>
	earlierVersion({
		attributes: metadata.attributes,
		supports: metadata.supports,
		save: ({ attributes }) =>
			attributes.url ? (
				<figure className={getTypeClasses(attributes)}>
					{saveAddress(attributes.url)}
					{saveCaption(attributes)}
				</figure>
			) : null,
		migrate: ({ className, ...attributes }) => ({
			...attributes,
			className:
				className?.replace(/(^| )(is-provider|vt-block-embed)-\S+/g, '').trim() || undefined,
		}),
	});

export const settings: BlockSettings<EmbedAttributes> = {
	icon: embedContentIcon,
	transforms,
	get variations() {
		return getVariations();
	},
	deprecated: [earlierForm(saveInWrapper), earlierForm(onOwnLine)],
	save({ attributes }) {
		const { providerNameSlug: slug, url } = attributes;
		const provider = slug && `is-provider-${slug} vt-block-embed-${slug}`;
		return url ? (
			<figure {...getBlockProps({ className: clsx(getTypeClasses(attributes), provider) })}>
				{saveInWrapper(url)}
				{saveCaption(attributes, 'vt-element-caption')}
			</figure>
		) : null;
	},
};
