import { type Block, createBlock, getBlockType, getBlockVariations } from '@veltrane/blocks';
import type { EmbedAttributes } from './index';
import type { EmbedVariation } from './variations';

/** The `type` of content from a site of the platform. */
export const VT_EMBED_TYPE = 'vt-embed';

/** Also those that plug-ins have added. */
const getProviders = () => (getBlockVariations('core/embed') ?? []) as readonly EmbedVariation[];

export const getEmbedInfoByProvider = (slug?: string): EmbedVariation | undefined =>
	getProviders().find(({ name }) => name === slug);

export const matchesPatterns = (url: string, patterns: readonly RegExp[] = []): boolean =>
	patterns.some((pattern) => url.search(pattern) >= 0);

/** The first provider whose addresses look like this one. */
export const findMoreSuitableBlock = (url: string): EmbedVariation | undefined =>
	getProviders().find(({ patterns }) => matchesPatterns(url, patterns));

/** The attributes of the provider that the address belongs to, unless the embed is that provider's already. */
export function getUpgrade({
	url,
	providerNameSlug,
	type,
}: Partial<EmbedAttributes>): Partial<EmbedAttributes> | undefined {
	const isOwn = providerNameSlug === 'veltrane' || type === VT_EMBED_TYPE;
	const upgrade = url && !isOwn ? findMoreSuitableBlock(url)?.attributes : undefined;
	return providerNameSlug && upgrade?.providerNameSlug === providerNameSlug ? undefined : upgrade;
}

/** An embed of the provider that the block's address belongs to; nothing where none suits it better. */
export function createUpgradedEmbedBlock({
	attributes = {},
}: {
	attributes?: Partial<EmbedAttributes>;
}): Block | undefined {
	const upgrade = getBlockType('core/embed') && getUpgrade(attributes);
	const { providerNameSlug: _slug, type: _type, ...kept } = attributes;
	return upgrade && createBlock('core/embed', { ...kept, ...upgrade });
}
