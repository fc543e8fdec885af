import removeAccents from 'remove-accents';

const DASHES =
	/[~\u00AD\u058A\u05BE\u1400\u1806\u2010-\u2015\u2053\u207B\u208B\u2212\u2E17\u2E1A\u2E3A\u2E3B\u2E40\u2E5D\u301C\u3030\u30A0\uFE31\uFE32\uFE58\uFE63\uFF0D\u{10EAD}]/gu;

/**
 * Returns the text as searches compare it: without accents, in lower case, and with all dashes as "-". On a
 * Turkish phone, `toLocaleLowerCase` would turn "I" into "ı", which nobody types to find "Istanbul".
 */
export const normalizeTextString = (text: string): string =>
	removeAccents(text).toLowerCase().replace(DASHES, '-');
