import { getPxFromCssUnit } from '@veltrane/components/plain';
import { Dimensions } from 'react-native';
import { getValueFromObjectPath } from '../../store/object-path';
import { findBySlug, findCustomValue, isPathReference } from '../config/references';

/**
 * The theme's presets, by the name that references have for their kind, such as `color`. `slug` is the name
 * of the field that holds a preset's value.
 */
export type PresetTable = Readonly<
	Record<string, { values: readonly { slug: string }[]; slug: string }>
>;

const UNRESOLVED = 'undefined';

/**
 * The maximum length of a value whose references have been replaced. Longer values aren't used: in a theme
 * whose values each refer to others twice, they would grow without end.
 */
const LONGEST_VALUE = 2000;

const REFERENCE = /var\(--vt--((?:preset|custom)--.*?)\)|^var:(preset\|color\|.*)$/g;

const isPlain = (value: unknown) => typeof value === 'string' || typeof value === 'number';

/** Converts a length to whole pixels of this screen; returns undefined for anything that is no length. */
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
 * Copies theme data with each reference replaced by its value. A textual reference that leads nowhere becomes
 * "undefined"; a `ref` path that leads nowhere is removed.
 */
export function resolveReferences(
	tree: unknown,
	presets: PresetTable,
	customValues: unknown = tree,
) {
	/**
	 * Resolves each text only once. While a text is being resolved, its entry is undefined, so that
	 * references in a circle end.
	 */
	const resolved = new Map<string, string | undefined>();
	function findPreset(kind = '', slug?: string): unknown {
		const table = Object.hasOwn(presets, kind) ? presets[kind] : undefined;
		return table && getValueFromObjectPath(findBySlug(table.values, slug), [table.slug]);
	}
	/** The values that a reference may lead to, the most likely first. */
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

/**
 * Parses theme data from a JSON text and resolves its references. Returns undefined when the text is no JSON.
 */
export const parseStylesVariables = (
	styles: string | undefined,
	presets: PresetTable,
	customValues?: unknown,
): unknown => styles && resolveReferences(parseJSON(styles), presets, customValues);
