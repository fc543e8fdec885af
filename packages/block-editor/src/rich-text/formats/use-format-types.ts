import { useSelect } from '@veltrane/data/react';
import { type FormatType, store as richTextStore } from '@veltrane/rich-text';
import { useMemo } from 'react';

/** Elements that react to a touch themselves, and so don't fit into what does so already. */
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

/** The kinds of format that a field offers. */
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
