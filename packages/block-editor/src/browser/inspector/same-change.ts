// The panels show the first of several selected blocks. The others get what is changed there, and keep the rest.
import type { BlockAttributeValues } from '@veltrane/blocks';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';

const within = (group: string, keys: string) =>
	keys.split(' ').map((key) => `style.${group}.${key}`);

/** Values that make one choice: a block that kept some of them would not show the new one. */
const RIVALS = [
	['textColor', 'style.color.text'],
	['backgroundColor', 'gradient', ...within('color', 'background gradient')],
	['fontSize', 'style.typography.fontSize'],
	['borderColor', ...within('border', 'color style width top right bottom left')],
	within('dimensions', 'minHeight aspectRatio'),
];

/** What holds the values of several controls; anything else, such as a padding's sides, is one value. */
const GROUP = /^style(?:\.(?!shadow$)\w+|\.elements\.\w+(?:\.color)?)?$/;

function getChangedPaths(before: unknown, after: unknown, path: string): string[] {
	if (!GROUP.test(path)) return JSON.stringify(before) === JSON.stringify(after) ? [] : [path];
	const [former, next] = [Object(before), Object(after)];
	return Object.keys({ ...former, ...next }).flatMap((key) =>
		getChangedPaths(former[key], next[key], `${path}.${key}`),
	);
}

/** What to set on a block so that it changes as `first` does by getting `changed`. */
export function getSameChange(
	own: BlockAttributeValues,
	first: BlockAttributeValues,
	changed: BlockAttributeValues,
): BlockAttributeValues {
	const after = { ...first, ...changed };
	const result = Object.keys(changed)
		.flatMap((key) => getChangedPaths(first[key], changed[key], key))
		.flatMap((path) => RIVALS.find((paths) => paths.includes(path)) ?? path)
		.reduce<BlockAttributeValues>(
			(rest, path) => setImmutably(rest, path.split('.'), getValueFromObjectPath(after, path)),
			{ style: own.style },
		);
	return { ...result, style: cleanEmptyObject(result.style) };
}
