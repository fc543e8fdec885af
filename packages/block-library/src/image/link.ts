import type { ImageAttributes } from './schema';

export const LINK_DESTINATION_NONE = 'none';
export const LINK_DESTINATION_MEDIA = 'media';
export const LINK_DESTINATION_ATTACHMENT = 'attachment';
export const LINK_DESTINATION_CUSTOM = 'custom';

/**
 * Returns the address of a picture without protocol, query and size, which is the same for all sizes of a
 * picture.
 */
export const getFile = (address = ''): string =>
	address.replace(/^https?:|[?#][^]*$/g, '').replace(/(?:-\d+x\d+|-scaled)(?=\.\w+$)/, '');

type Link = Partial<Pick<ImageAttributes, 'href' | 'linkDestination' | 'rel' | 'url'>>;

/** Whether a picture links to its own file. In classic content, only the address shows this. */
export const leadsToItsFile = ({ href, linkDestination, url }: Link): boolean =>
	linkDestination === LINK_DESTINATION_MEDIA || Boolean(url && getFile(href) === getFile(url));

/** Whether a picture links to its own page. In classic content, only the `rel` attribute shows this. */
export const leadsToItsPage = ({ linkDestination, rel = '' }: Link): boolean =>
	linkDestination === LINK_DESTINATION_ATTACHMENT || /\battachment\b/.test(rel);

/** The words in a link's `rel` attribute that only say that the link opens in a new tab. */
export const NEW_TAB_REL: readonly string[] = ['noreferrer', 'noopener'];

const NEW_TAB_WORDS = new RegExp(`\\b(${NEW_TAB_REL.join('|')})\\b`, 'gi');

/** Removes the words of new tabs from a `rel` attribute. Returns undefined if nothing else is left. */
export function removeNewTabRel(rel: string | undefined): string | undefined {
	const others = rel?.replace(NEW_TAB_WORDS, '');
	return others === rel ? rel : others!.trim() || undefined;
}

/** Returns the attributes for a link that opens in a new tab or, without `value`, in the same tab. */
export const getUpdatedLinkTargetSettings = (
	value: unknown,
	{ rel }: Pick<ImageAttributes, 'rel'>,
): { linkTarget: string | undefined; rel: string | undefined } => ({
	linkTarget: value ? '_blank' : undefined,
	rel: removeNewTabRel(rel),
});
