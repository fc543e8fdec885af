import { getPxFromCssUnit } from '@veltrane/components/plain';
import { Dimensions } from 'react-native';
import { getValueFromObjectPath } from '../../store/object-path';
import { findBySlug, findCustomValue, isPathReference } from '../config/references';

/** Preset values by kind, as references name them; `slug` is the field that holds an entry's value. */
export type PresetTable = Readonly<
	Record<string, { values: readonly { slug: string }[]; slug: string }>
>;

const UNRESOLVED = 'undefined';

/** What a reference stands for may refer on, and would grow without end where each value names others twice. */
const LONGEST_VALUE = 2000;

const REFERENCE = /var\(--vt--((?:preset|custom)--.*?)\)|^var:(preset\|color\|.*)$/g;

const isPlain = (value: unknown) => typeof value === 'string' || typeof value === 'number';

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

/**
 * A copy of theme data with what its references stand for in their place: "undefined" for a text that leads
 * nowhere, and nothing at all for a path.
 */
export function resolveReferences(
	tree: unknown,
	presets: PresetTable,
	customValues: unknown = tree,
) {
	/** Each text is resolved once. Until then it stands for nothing, so that no circle is followed. */
	const resolved = new Map<string, string | undefined>();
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
	function findAtPath(path: string): unknown {
		const value = getValueFromObjectPath({ styles: tree }, path);
		return isPlain(value) ? value : undefined;
	}
	function resolveText(text: string): string | undefined {
		if (resolved.has(text)) return resolved.get(text);
		resolved.set(text, undefined);
		const result = text.replace(REFERENCE, (_match, inCSS?: string, stored?: string) => {
			for (const value of findValues(inCSS?.split('--') ?? stored!.split('|'))) {
				const found = isPlain(value) ? resolveText(String(value)) : undefined;
				if (found !== undefined && found.length <= LONGEST_VALUE) return found;
			}
			return UNRESOLVED;
		});
		resolved.set(text, result);
		return result;
	}
	function resolve(given: unknown, key?: string | number): unknown {
		if (Array.isArray(given)) return given.map(resolve);
		const value = isPathReference(given) ? findAtPath(given.ref) : given;
		if (typeof value === 'object' && value) {
			return Object.fromEntries(
				Object.entries(value)
					.map(([name, member]) => [name, resolve(member, name)])
					.filter(([, member]) => member !== undefined),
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
