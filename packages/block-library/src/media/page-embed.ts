import type { Block } from '@veltrane/blocks';
import { getFilename } from '@veltrane/url';
import type { EmbedAttributes } from '../embed/index';
import { createUpgradedEmbedBlock } from '../embed/providers';

const PLAYABLE = /\.(3gp|aac|avi|flac|flv|m4[av]|mov|mp[34]|mpe?g|og[agv]|opus|wav|webm|wm[av])$/i;

/**
 * Returns an embed to take the place of a player whose typed address is a page of a known provider. A player
 * can't play a page, but it can play a file of that provider.
 */
export const embedPage = (
	url: string,
	{ align, caption, className }: Partial<EmbedAttributes>,
): Block | undefined =>
	PLAYABLE.test(getFilename(url) ?? '')
		? undefined
		: createUpgradedEmbedBlock({ attributes: { url, align, caption, className } });
