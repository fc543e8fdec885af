import type { BlockAttributeValues } from '@veltrane/blocks';
import { addQueryArgs } from '@veltrane/url';

export type QueryArgs = Readonly<Record<string, unknown>>;

/** Where the site draws a block. */
export const rendererPath = (
	block: string,
	attributes: BlockAttributeValues | null = null,
	urlQueryArgs: QueryArgs = {},
): string =>
	addQueryArgs(`/vt/v2/block-renderer/${block}`, {
		context: 'edit',
		...(attributes !== null && { attributes }),
		...urlQueryArgs,
	});

const LOOKS = [
	'backgroundColor',
	'borderColor',
	'fontFamily',
	'fontSize',
	'gradient',
	'textColor',
	'className',
];
const STYLES = ['border', 'color', 'elements', 'spacing', 'typography'];

const omit = (values: BlockAttributeValues, keys: readonly string[]) =>
	Object.fromEntries(Object.entries(values).filter(([key]) => !keys.includes(key)));

/** The attributes without the look that the editor gives the block's own element. */
export const removeBlockSupportAttributes = (
	attributes: BlockAttributeValues = {},
): BlockAttributeValues => ({
	...omit(attributes, LOOKS),
	style: omit(attributes.style ?? {}, STYLES),
});
