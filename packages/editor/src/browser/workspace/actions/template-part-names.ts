import { privateApis } from '@veltrane/components/plain';
import type { EntityRecord } from '@veltrane/core-data';
import { decodeEntities } from '@veltrane/html';
import { unlock } from '../../../lock-unlock';

const { kebabCase } = unlock<{ kebabCase: (text: string) => string }>(privateApis);

/** Returns the title, followed by a number if another template part already has the same title. */
export function getUniqueTemplatePartTitle(
	title: string,
	templateParts: readonly EntityRecord[],
): string {
	const taken = new Set(
		templateParts.map((part) => decodeEntities(part.title.rendered).toLowerCase()),
	);
	let unique = title;
	for (let number = 2; taken.has(unique.toLowerCase()); number++) unique = `${title} ${number}`;
	return unique;
}

export const getCleanTemplatePartSlug = (title: string): string => {
	const slug = kebabCase(title).replace(/[^\w-]+/g, '');
	return /\w/.test(slug) ? slug : 'vt-custom-part';
};
