import { useSelect } from '@veltrane/data/react';
import { type FormatType, store as richTextStore } from '@veltrane/rich-text';
import { useMemo } from 'react';

/** Elements that react to a touch, and so must not be nested in each other, such as a link in a button. */
export const INTERACTIVE_TAGS = new Set([
	'a',
	'audio',
	'button',
	'details',
	'embed',
	'iframe',
	'input',
	'label',
	'select',
	'textarea',
	'video',
]);

/** Returns the format types that are available in a text. */
export function useFormatTypes(
	allowedFormats?: readonly string[],
	withoutInteractiveFormatting?: boolean,
): readonly FormatType[] {
	const formatTypes = useSelect((select) => select(richTextStore).getFormatTypes(), []);
	return useMemo(
		() =>
			formatTypes.filter(
				({ name, tagName }) =>
					(!allowedFormats || allowedFormats.includes(name)) &&
					!(withoutInteractiveFormatting && INTERACTIVE_TAGS.has(tagName)),
			),
		[formatTypes, allowedFormats, withoutInteractiveFormatting],
	);
}
