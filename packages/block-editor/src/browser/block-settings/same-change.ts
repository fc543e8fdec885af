// The panels show the first of several selected blocks. The others get what is changed there, and keep the rest.
import type { BlockAttributeValues } from '@veltrane/blocks';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';
import { colorAttributesToStyle } from '../../styles/supports/presets/panel-value';

const within = (group: string, keys: string) =>
	keys.split(' ').map((key) => `style.${group}.${key}`);

const TEXT_COLOR = ['textColor', 'style.color.text'];
const LINK_COLOR = 'style.elements.link.color.text';

/** Values that make one choice: a block that kept some of them would not show the new one. */
const RIVALS = [
	TEXT_COLOR,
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

/** The colour of a block's links once its text has a new one: those that were shown in the text's follow it. */
function getLinkColor(own: BlockAttributeValues, after: BlockAttributeValues): unknown {
	const { color, elements } = colorAttributesToStyle(own);
	const link = elements?.link?.color?.text;
	return link === color?.text ? colorAttributesToStyle(after).color?.text : link;
}

/** What to set on a block so that it changes as `first` does by getting `changed`. */
export function getSameChange(
	own: BlockAttributeValues,
	first: BlockAttributeValues,
	changed: BlockAttributeValues,
): BlockAttributeValues {
	const after = { ...first, ...changed };
	const paths = Object.keys(changed)
		.flatMap((key) => getChangedPaths(first[key], changed[key], key))
		.flatMap((path) => RIVALS.find((rivals) => rivals.includes(path)) ?? path);
	const isTextPainted = TEXT_COLOR.some((path) => paths.includes(path));
	const values = new Map(paths.map((path) => [path, getValueFromObjectPath(after, path)]));
	if (isTextPainted) values.set(LINK_COLOR, getLinkColor(own, after));
	const result = [...values].reduce<BlockAttributeValues>(
		(rest, [path, value]) => setImmutably(rest, path.split('.'), value),
		{ style: own.style },
	);
	return { ...result, style: cleanEmptyObject(result.style) };
}
