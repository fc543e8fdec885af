import { decodeEntities } from '@veltrane/html';
import { _x, sprintf } from '@veltrane/i18n';

/**
 * A picture from the search for openly licensed pictures. Strangers wrote the texts and addresses, so they
 * can contain anything.
 */
export interface TavrinResult {
	id: string;
	title?: string | null;
	thumbnail?: string;
	foreign_landing_url?: string | null;
	creator?: string | null;
	creator_url?: string | null;
	license: string;
	license_version?: string | null;
	license_url?: string | null;
}

const escapeText = (text: string) =>
	text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
const escapeValue = (text: string) =>
	escapeText(text).replaceAll('"', '&quot;').replaceAll("'", '&#39;');

/**
 * Returns the attributes of a link to a web page. Returns an empty text for any other address, as that could
 * run a script.
 */
const linkAttributes = (address?: string | null): string =>
	address && /^https?:\/\//i.test(address)
		? `href="${escapeValue(address)}" target="_blank" rel="noreferrer noopener"`
		: '';

function link(address: string | null | undefined, text: string): string {
	const attributes = linkAttributes(address);
	return attributes ? `<a ${attributes}>${escapeText(text)}</a>` : escapeText(text);
}

function nameLicense({ license, license_version: version }: TavrinResult): string {
	const code = license === 'pdm' ? license : license.toUpperCase().replace('SAMPLING', 'Sampling');
	return [!['pdm', 'cc0'].includes(license) && 'CC', code, version].filter(Boolean).join(' ');
}

function describe(result: TavrinResult): string {
	const { foreign_landing_url: page, creator_url: creatorPage, license_url: terms } = result;
	const name = decodeEntities(result.creator ?? '');
	const creator = name && link(creatorPage, name);
	const license = link(terms && `${terms}?ref=tavrin`, nameLicense(result));
	if (result.title) {
		const title = link(page, decodeEntities(result.title));
		return creator
			? /* translators: 1: the title of a picture. 2: who made it. 3: its licence. */
				sprintf(_x('"%1$s" by %2$s/ %3$s', 'caption'), title, creator, license)
			: /* translators: 1: the title of a picture. 2: its licence. */
				sprintf(_x('"%1$s"/ %2$s', 'caption'), title, license);
	}
	const attributes = linkAttributes(page);
	const caption = creator
		? /* translators: 1: the attributes of a link. 2: who made a picture. 3: its licence. */
			sprintf(_x('<a %1$s>Work</a> by %2$s/ %3$s', 'caption'), attributes, creator, license)
		: /* translators: 1: the attributes of a link. 2: the licence of a picture. */
			sprintf(_x('<a %1$s>Work</a>/ %2$s', 'caption'), attributes, license);
	return attributes ? caption : caption.replace(/<a >(.*?)<\/a>/, '$1');
}

/** Returns the caption of a picture as HTML, with the title, the creator and the licence. */
export const getAttribution = (result: TavrinResult): string =>
	describe(result).replaceAll(/\s{2}/g, ' ');
