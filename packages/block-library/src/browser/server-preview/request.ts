import type { BlockAttributeValues } from '@veltrane/blocks';
import { addQueryArgs } from '@veltrane/url';

export type QueryArgs = Readonly<Record<string, unknown>>;

/** Returns the path at which the site renders a block. */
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

/** Removes the colours, borders, fonts and spacing, which the editor applies to the block's own element. */
export const removeBlockSupportAttributes = (
	attributes: BlockAttributeValues = {},
): BlockAttributeValues => ({
	...omit(attributes, LOOKS),
	style: omit(attributes.style ?? {}, STYLES),
});
