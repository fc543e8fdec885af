import { _x } from '@veltrane/i18n';

import type { BlockMetadata, BlockSettings } from '../types';

/**
 * Says which texts in a value are translated, each with its context. A string stands for a text, a list for
 * all entries of a list, and a record for the fields of a record.
 */
type Translatable = string | readonly [Translatable] | { readonly [field: string]: Translatable };

const TRANSLATED: { readonly [field: string]: Translatable } = {
	title: 'block title',
	description: 'block description',
	keywords: ['block keyword'],
	styles: [{ label: 'block style label' }],
};

/**
 * Returns a block's metadata with its texts in the present language. Without a text domain, the texts stay as
 * they are.
 */
export function translateMetadata({ textdomain, ...metadata }: Partial<BlockMetadata>) {
	return (textdomain ? translate(metadata, TRANSLATED, textdomain) : metadata) as BlockSettings;
}

function translate(value: unknown, texts: Translatable, textdomain: string): unknown {
	if (typeof texts === 'string') {
		return value && typeof value === 'string' ? _x(value, texts, textdomain) : value;
	}
	if (isList(texts)) {
		return Array.isArray(value)
			? value.map((entry) => translate(entry, texts[0], textdomain))
			: value;
	}
	if (typeof value !== 'object' || value === null) return value;
	return Object.fromEntries(
		Object.entries(value).map(([key, field]) => [
			key,
			texts[key] ? translate(field, texts[key], textdomain) : field,
		]),
	);
}

const isList = (texts: Translatable): texts is readonly [Translatable] => Array.isArray(texts);
