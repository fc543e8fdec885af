// If several blocks are selected, the panels show the values of the first block. A change there is also made
// to the other blocks, which keep the rest of their values.
import type { BlockAttributeValues } from '@veltrane/blocks';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';
import { colorAttributesToStyle } from '../../styles/supports/presets/panel-value';

const within = (group: string, keys: string) =>
	keys.split(' ').map((key) => `style.${group}.${key}`);

const TEXT_COLOR = ['textColor', 'style.color.text'];
const LINK_COLOR = 'style.elements.link.color.text';

/**
 * Attributes that set the same property. They are changed together, as a block that kept one of them wouldn't
 * show the new value.
 */
const RIVALS = [
	TEXT_COLOR,
	['backgroundColor', 'gradient', ...within('color', 'background gradient')],
	['fontSize', 'style.typography.fontSize'],
	['borderColor', ...within('border', 'color style width top right bottom left')],
	within('dimensions', 'minHeight aspectRatio'),
];

/**
 * Matches the paths of objects that hold the values of several controls. Any other object, such as the
 * padding of the four sides, counts as a single value.
 */
const GROUP = /^style(?:\.(?!shadow$)\w+|\.elements\.\w+(?:\.color)?)?$/;

function getChangedPaths(before: unknown, after: unknown, path: string): string[] {
	if (!GROUP.test(path)) return JSON.stringify(before) === JSON.stringify(after) ? [] : [path];
	const [former, next] = [Object(before), Object(after)];
	return Object.keys({ ...former, ...next }).flatMap((key) =>
		getChangedPaths(former[key], next[key], `${path}.${key}`),
	);
}

/**
 * Returns the link colour of a block whose text colour has changed. Links that had the colour of the text get
 * its new colour.
 */
function getLinkColor(own: BlockAttributeValues, after: BlockAttributeValues): unknown {
	const { color, elements } = colorAttributesToStyle(own);
	const link = elements?.link?.color?.text;
	return link === color?.text ? colorAttributesToStyle(after).color?.text : link;
}

/**
 * Returns the attributes to set on a block so that it changes in the same way as the block `first`, which
 * gets the attributes `changed`.
 */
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
