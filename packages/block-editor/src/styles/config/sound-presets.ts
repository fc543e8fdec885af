import { withWeakMapCache } from '@veltrane/data';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { PRESET_METADATA } from './preset-kinds';

const TEXT = ['string'];

/**
 * The types that a preset's value may have, by the name of its field. Fields that aren't listed must be
 * strings.
 */
const TYPES: Readonly<Record<string, readonly string[]>> = {
	size: ['string', 'number'],
	colors: ['string', 'object'],
};

function isSound(preset: unknown, valueKey: string): boolean {
	const types = TYPES[valueKey] ?? TEXT;
	return ['slug', valueKey].every((key) =>
		types.includes(typeof getValueFromObjectPath(preset, [key])),
	);
}

const makeSound = withWeakMapCache((settings: object) => {
	const odd = new Set<string>();
	let sound = settings;
	for (const { path, valueKey } of PRESET_METADATA) {
		for (const [origin, list] of Object.entries(getValueFromObjectPath(settings, path) ?? {})) {
			const presets: readonly unknown[] = Array.isArray(list) ? list : [];
			const kept = presets.filter((preset) => isSound(preset, valueKey));
			if (list && (list !== presets || kept.length < presets.length)) {
				odd.add(path.join('.'));
				sound = setImmutably(sound, [...path, origin], kept);
			}
		}
	}
	if (odd.size > 0) {
		console.warn(`Presets without a name or a value are left out: ${[...odd].join(', ')}.`);
	}
	const blocks = Object.entries(getValueFromObjectPath(settings, 'blocks') ?? {});
	return blocks.reduce(
		(tree, [name, own]) => setImmutably(tree, ['blocks', name], withSoundPresets(own)),
		sound,
	);
});

/**
 * Returns the settings of a theme or a container without the presets that lack a slug or a value. A single
 * broken preset would otherwise throw wherever the list is searched, and every block that names a colour
 * would fail.
 */
export const withSoundPresets = <Settings>(settings: Settings): Settings =>
	typeof settings === 'object' && settings ? (makeSound(settings) as Settings) : settings;
