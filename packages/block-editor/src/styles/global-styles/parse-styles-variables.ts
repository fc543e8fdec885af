import { getPxFromCssUnit } from '@veltrane/components/plain';
import { Dimensions } from 'react-native';
import { getValueFromObjectPath } from '../../store/object-path';
import { findBySlug, findCustomValue } from '../config/references';

/** Preset values by kind, as references name them; `slug` is the field that holds an entry's value. */
export type PresetTable = Readonly<
	Record<string, { values: readonly { slug: string }[]; slug: string }>
>;

const UNRESOLVED = 'undefined';
const REFERENCE = /var\(--vt--((?:preset|custom)--.*?)\)|^var:(preset\|color\|.*)$/g;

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

/** A copy of theme data with what its references stand for in their place; "undefined" where nothing does. */
export function resolveReferences(
	tree: unknown,
	presets: PresetTable,
	customValues: unknown = tree,
) {
	function findPreset(kind = '', slug?: string): unknown {
		const table = Object.hasOwn(presets, kind) ? presets[kind] : undefined;
		return table && getValueFromObjectPath(findBySlug(table.values, slug), [table.slug]);
	}
	/** What a reference may stand for, the likeliest first. */
	const findValues = ([type, ...path]: string[]): unknown[] =>
		type === 'preset'
			? [findPreset(path[0], path[1])]
			: [
					path[0] === 'color' && findPreset('color', path.at(-1)),
					findCustomValue(customValues, path),
				];
	const resolveText = (text: string, seen: readonly string[] = []): string =>
		text.replace(REFERENCE, (_match, inCSS?: string, stored?: string) => {
			const way = [...seen, text];
			const value = findValues(inCSS?.split('--') ?? stored!.split('|')).find(
				(found) => typeof found === 'number' || (typeof found === 'string' && !way.includes(found)),
			) as string | number | undefined;
			return value === undefined ? UNRESOLVED : resolveText(String(value), way);
		});
	function resolve(value: unknown, key?: string | number): unknown {
		if (Array.isArray(value)) return value.map(resolve);
		if (typeof value === 'object' && value) {
			return Object.fromEntries(
				Object.entries(value).map(([name, member]) => [name, resolve(member, name)]),
			);
		}
		if (typeof value !== 'string') return value;
		return key === 'fontSize' ? (toPixels(resolveText(value)) ?? '16px') : resolveText(value);
	}
	return resolve(tree);
}

/** The same for a JSON text; absent when it is no JSON. */
export const parseStylesVariables = (
	styles: string | undefined,
	presets: PresetTable,
	customValues?: unknown,
): unknown => styles && resolveReferences(parseJSON(styles), presets, customValues);
