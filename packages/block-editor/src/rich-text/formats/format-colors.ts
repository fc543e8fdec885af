import { withWeakMapCache } from '@veltrane/data';
import type { FormatList, RichTextFormat, RichTextValue } from '@veltrane/rich-text';
import type { PresetColor } from '../../store/settings';
import { getColorObjectByClassName } from '../../styles/supports/presets/find';

function withColor(format: RichTextFormat, palette: readonly PresetColor[]): RichTextFormat {
	const { class: classNames, style = '' } = format.attributes ?? {};
	const color =
		format.type === 'core/text-color'
			? getColorObjectByClassName(palette, classNames)?.color
			: undefined;
	return color && !style.includes(color)
		? { ...format, attributes: { ...format.attributes, style: `color: ${color};${style}` } }
		: format;
}

/**
 * Returns the formats with the names of palette colours replaced by the colours, because the native view has
 * no palette.
 */
export function getFormatColors(
	formats: RichTextValue['formats'],
	palette: readonly PresetColor[],
): RichTextValue['formats'] {
	// All characters that a format covers share one format object. The caches keep it that way.
	const colorFormat = withWeakMapCache((format: RichTextFormat) => withColor(format, palette));
	const colorList = withWeakMapCache((list: FormatList) => list.map(colorFormat));
	return formats.map((list) => list && colorList(list));
}
