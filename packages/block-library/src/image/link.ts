import type { ImageAttributes } from './schema';

export const LINK_DESTINATION_NONE = 'none';
export const LINK_DESTINATION_MEDIA = 'media';
export const LINK_DESTINATION_ATTACHMENT = 'attachment';
export const LINK_DESTINATION_CUSTOM = 'custom';

/** Where a picture lies on its site, the same for all of its sizes. */
export const getFile = (address = ''): string =>
	address.replace(/^https?:|[?#][^]*$/g, '').replace(/(?:-\d+x\d+|-scaled)(?=\.\w+$)/, '');

type Link = Partial<Pick<ImageAttributes, 'href' | 'linkDestination' | 'rel' | 'url'>>;

/** Classic pictures say only by the address that they lead to their own file. */
export const leadsToItsFile = ({ href, linkDestination, url }: Link): boolean =>
	linkDestination === LINK_DESTINATION_MEDIA || Boolean(url && getFile(href) === getFile(url));

/** Classic pictures say only by the relation that they lead to their own page. */
export const leadsToItsPage = ({ linkDestination, rel = '' }: Link): boolean =>
	linkDestination === LINK_DESTINATION_ATTACHMENT || /\battachment\b/.test(rel);

/** Words of a link's relation that say nothing but that it opens in a new tab. */
export const NEW_TAB_REL: readonly string[] = ['noreferrer', 'noopener'];

const NEW_TAB_WORDS = new RegExp(`\\b(${NEW_TAB_REL.join('|')})\\b`, 'gi');

/** The relation without the words of new tabs; absent when nothing else is left. */
export function removeNewTabRel(rel: string | undefined): string | undefined {
	const others = rel?.replace(NEW_TAB_WORDS, '');
	return others === rel ? rel : others!.trim() || undefined;
}

/** What a block holds of a link that does or doesn't open in a new tab. */
export const getUpdatedLinkTargetSettings = (
	value: unknown,
	{ rel }: Pick<ImageAttributes, 'rel'>,
): { linkTarget: string | undefined; rel: string | undefined } => ({
	linkTarget: value ? '_blank' : undefined,
	rel: removeNewTabRel(rel),
});
