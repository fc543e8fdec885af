import { getPxFromCssUnit } from '@veltrane/components';
import { Dimensions } from 'react-native';

/** Preset values by kind, as references name them; `slug` is the field that holds an entry's value. */
export type PresetTable = Readonly<
	Record<string, { values: readonly { slug: string }[]; slug: string }>
>;

const UNRESOLVED = 'undefined';

const camelCase = (text: string): string =>
	text.replace(/-+(.)/g, (_match, letter: string) => letter.toUpperCase());

/** A length as whole pixels of this screen; undefined when it is none. */
export function toPixels(length: string | number | undefined): string | undefined {
	const { width, height } = Dimensions.get('window');
	return getPxFromCssUnit(length, { width, height, fontSize: 16 }) || undefined;
}

export function parseJSON(text: string): unknown {
	try {
		return JSON.parse(text);
	} catch {
		return undefined;
	}
}

function walk(object: unknown, path: readonly string[]): unknown {
	let value = object;
	for (const key of path) {
		value = (value as Readonly<Record<string, unknown>> | undefined)?.[key];
		if (!value) {
			return undefined;
		}
	}
	return value;
}

function findCustom(source: unknown, path: readonly string[]): unknown {
	const last = path.at(-1) ?? '';
	return walk(source, path) ?? walk(source, [...path.slice(0, -1), camelCase(last)]);
}

/** A value as it stands inside a JSON string. */
const escape = (value: unknown): string => JSON.stringify(String(value)).slice(1, -1);

/**
 * The theme data of a JSON text with its references to presets and custom values replaced by what they
 * stand for; "undefined" where nothing does. Absent when the text is no JSON.
 */
export function parseStylesVariables(
	styles: string | undefined,
	presets: PresetTable,
	customValues?: unknown,
): unknown {
	if (!styles) {
		return styles;
	}
	const findPreset = (kind: string | undefined, slug: string | undefined): unknown => {
		const table = presets[kind ?? ''];
		const entry = table?.values.find((preset) => preset.slug === slug);
		return (entry as Readonly<Record<string, unknown>> | undefined)?.[table!.slug];
	};
	const withPresets = styles.replace(/var\(--vt--preset--(.*?)\)/g, (_match, path: string) => {
		const [kind, slug] = path.split('--');
		return escape(findPreset(kind, slug) ?? UNRESOLVED);
	});
	const source = customValues ?? parseJSON(withPresets);
	const withCustomValues = withPresets.replace(
		/var\(--vt--custom--(.*?)\)/g,
		(_match, text: string) => {
			const path = text.split('--');
			const color = path[0] === 'color' ? findPreset('color', path.at(-1)) : undefined;
			return escape(color ?? findCustom(source, path) ?? UNRESOLVED);
		},
	);
	const resolved = withCustomValues
		.replace(/"var:preset\|color\|(.*?)"/g, (_match, slug: string) =>
			JSON.stringify(findPreset('color', slug) ?? UNRESOLVED),
		)
		.replace(
			/"fontSize":"(.*?)"/g,
			(_match, size: string) => `"fontSize":"${toPixels(size) ?? '16px'}"`,
		);
	return parseJSON(resolved);
}
