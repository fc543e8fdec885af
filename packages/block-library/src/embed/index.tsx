import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	earlierVersion,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import clsx from 'clsx';
import type { ReactNode } from 'react';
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
		// What the user wants, and what the provider can do.
		allowResponsive: { type: 'boolean', default: true },
		responsive: { type: 'boolean', default: false, ...ofContent },
		previewable: { type: 'boolean', default: true, ...ofContent },
	},
	supports: { align: true, spacing: { margin: true }, interactivity: { clientNavigation: true } },
	editorStyle: 'vt-block-embed-editor',
	style: 'vt-block-embed',
} as const satisfies BlockMetadata;

export type EmbedAttributes = AttributesOf<typeof metadata.attributes>;

const getKindClasses = ({ type, providerNameSlug: slug }: EmbedAttributes): string =>
	clsx('vt-block-embed', type && `is-type-${type}`, slug && `is-provider-${slug}`);

/** A site finds the address by its standing on a line of its own. */
const onOwnLine = (url: string): string => `\n${url}\n`;

const saveCaption = ({ caption }: EmbedAttributes, className?: string): ReactNode =>
	caption?.length > 0 && (
		<figcaption className={className}>
			<RawHTML>{String(caption)}</RawHTML>
		</figcaption>
	);

function saveFigure(attributes: EmbedAttributes, captionClass?: string): ReactNode {
	const { url, providerNameSlug: slug } = attributes;
	const className = clsx(getKindClasses(attributes), slug && `vt-block-embed-${slug}`);
	return url ? (
		<figure {...getBlockProps({ className })}>
			<div className="vt-block-embed__wrapper">{onOwnLine(url)}</div>
			{saveCaption(attributes, captionClass)}
		</figure>
	) : null;
}

const earlier = { attributes: metadata.attributes, supports: metadata.supports };

export const settings: BlockSettings<EmbedAttributes> = {
	icon: embedContentIcon,
	transforms,
	get variations() {
		return getVariations();
	},
	deprecated: [
		earlierVersion({ ...earlier, save: ({ attributes }) => saveFigure(attributes) }),
		earlierVersion({
			...earlier,
			save: ({ attributes }) =>
				attributes.url ? (
					<figure className={getKindClasses(attributes)}>
						{onOwnLine(attributes.url)}
						{saveCaption(attributes)}
					</figure>
				) : null,
		}),
	],
	save: ({ attributes }) => saveFigure(attributes, 'vt-element-caption'),
};
