import { type Block, createBlock, getBlockType, getBlockVariations } from '@veltrane/blocks';
import type { EmbedAttributes } from './index';
import type { EmbedVariation } from './variations';

/** The `type` of content from a site of the platform. */
export const VT_EMBED_TYPE = 'vt-embed';

/** Returns all providers, including those that plug-ins have added. */
const getProviders = () => (getBlockVariations('core/embed') ?? []) as readonly EmbedVariation[];

export const getEmbedInfoByProvider = (slug?: string): EmbedVariation | undefined =>
	getProviders().find(({ name }) => name === slug);

export const matchesPatterns = (url: string, patterns: readonly RegExp[] = []): boolean =>
	patterns.some((pattern) => url.search(pattern) >= 0);

/** Returns the first provider whose patterns match the address. */
export const findMoreSuitableBlock = (url: string): EmbedVariation | undefined =>
	getProviders().find(({ patterns }) => matchesPatterns(url, patterns));

/**
 * Returns the attributes of the provider that the address belongs to. Returns undefined if the embed already
 * has that provider.
 */
export function getUpgrade({
	url,
	providerNameSlug,
	type,
}: Partial<EmbedAttributes>): Partial<EmbedAttributes> | undefined {
	const isOwn = providerNameSlug === 'veltrane' || type === VT_EMBED_TYPE;
	const upgrade = url && !isOwn ? findMoreSuitableBlock(url)?.attributes : undefined;
	return providerNameSlug && upgrade?.providerNameSlug === providerNameSlug ? undefined : upgrade;
}

/**
 * Creates an embed for the provider that the block's address belongs to. Returns undefined if the block
 * already has that provider, or if there is none.
 */
export function createUpgradedEmbedBlock({
	attributes = {},
}: {
	attributes?: Partial<EmbedAttributes>;
}): Block | undefined {
	const upgrade = getBlockType('core/embed') && getUpgrade(attributes);
	const { providerNameSlug: _slug, type: _type, ...kept } = attributes;
	return upgrade && createBlock('core/embed', { ...kept, ...upgrade });
}
