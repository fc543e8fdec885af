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

/** The formats with palette colours written out, as the native view knows no palette. */
export function getFormatColors(
	formats: RichTextValue['formats'],
	palette: readonly PresetColor[],
): RichTextValue['formats'] {
	// One run of a format is one object, and must stay one.
	const colored = new Map<RichTextFormat, RichTextFormat>();
	const lists = new Map<FormatList, FormatList>();
	const colorFormat = (format: RichTextFormat) => {
		const known = colored.get(format) ?? withColor(format, palette);
		colored.set(format, known);
		return known;
	};
	let hasColor = false;
	const next = formats.map((list) => {
		if (!list) {
			return list;
		}
		let known = lists.get(list);
		if (!known) {
			const coloredList = list.map(colorFormat);
			known = coloredList.some((format, index) => format !== list[index]) ? coloredList : list;
			lists.set(list, known);
		}
		hasColor ||= known !== list;
		return known;
	});
	return hasColor ? next : formats;
}
