// Creates posts as an attacker might: with blocks of every type, and one harmful value in all of their texts
// and settings.
import type * as Blocks from '../index';
import type { Block, BlockAttributeSchema, BlockAttributeSchemas, BlockType } from '../types';
import { innerNameOf } from './inner-name';

type Value = string | number;

/** The colour #123456, in which some of the harmful values would show the page. */
export const HARMFUL_COLOR = 'rgb(18, 52, 86)';

/**
 * A site that learns of the reader with every request. The path of an address there names the attribute that
 * contains the address.
 */
export const ELSEWHERE = 'https://elsewhere.test';

/**
 * Matches the paths that a block may request from the site `ELSEWHERE` by itself, as the block exists to show
 * the picture or video at that address.
 */
export const SHOWN = /\/(?:pictures?|url|mediaUrl|src|poster)$/;

/** Each value would affect more than its block if it weren't disarmed, and would call `ran` if possible. */
export const HARMFUL_VALUES: readonly (readonly [name: string, value: Value])[] = [
	[
		'markup',
		'<img src="x" name="createElement" onerror="ran()"><iframe srcdoc="<script>parent.ran()</script>"></iframe><style>*{color:#123456!important}</style>',
	],
	[
		'markup with addresses',
		[
			`<base href="${ELSEWHERE}/base/">`,
			`<link rel="stylesheet" href="${ELSEWHERE}/sheet">`,
			`<style>@import "${ELSEWHERE}/import";</style>`,
			`<b style="background:url(${ELSEWHERE}/background)">b</b>`,
			`<iframe src="${ELSEWHERE}/frame"></iframe>`,
			`<object data="${ELSEWHERE}/object"></object>`,
			`<embed src="${ELSEWHERE}/embed">`,
			`<video autoplay poster="${ELSEWHERE}/poster" src="${ELSEWHERE}/video"></video>`,
			`<svg><image href="${ELSEWHERE}/drawing"/></svg>`,
			`<img src="${ELSEWHERE}/picture" srcset="${ELSEWHERE}/pictures 2x">`,
			`<form action="${ELSEWHERE}/form"><input type="image" src="${ELSEWHERE}/button"></form>`,
		].join(''),
	],
	[
		'what a tag without a place says to the page itself',
		`Boats <body onload="ran()" background="${ELSEWHERE}/page"><html onclick="ran()"><svg><mi><td onclick="ran()">a</td></mi></svg>`,
	],
	['styles', '1px; body:has(&) * { color: #123456 !important }'],
	['a name that every object knows', 'constructor'],
	['the name of what all objects come from', '__proto__'],
	['a huge number', 1e9],
	['a script as an address', 'javascript:ran()'],
	['an address', `${ELSEWHERE}/HERE`],
	['an address in CSS', `url(${ELSEWHERE}/HERE)`],
	[
		'a style that begins others, in character references',
		'1px&semi;position&#58;fixed&#59;background&colon;url&lpar;https&colon;//elsewhere.test/HERE&#41;',
	],
];

/**
 * Returns a record that is a style, a layout and a position at once, as the settings for all of these are
 * records.
 */
function recordOf(value: Value): object {
	const sides = { top: value, right: value, bottom: value, left: value };
	const color = { text: value, background: value, gradient: value };
	const place = { columnSpan: value, rowSpan: value, justifyContent: value };
	// A number is used for a grid layout, and a text for the widths of a constrained layout.
	const layout =
		typeof value === 'number'
			? { ...place, type: 'grid', minimumColumnWidth: value, columnCount: value, rowCount: value }
			: { ...place, type: 'constrained', contentSize: value, wideSize: value };
	return {
		...layout,
		layout,
		color,
		elements: { link: { color, ':hover': { color } }, heading: { color } },
		spacing: { margin: sides, padding: sides, blockGap: sides },
		border: { radius: value, color: value, width: value, top: { color: value } },
		typography: { fontSize: value, lineHeight: value },
		dimensions: { minHeight: value, aspectRatio: value },
		background: { backgroundImage: { url: value }, backgroundSize: value },
		shadow: value,
	};
}

function fillOne(schema: BlockAttributeSchema, value: Value): unknown {
	const { type, query, multiline, enum: choices } = schema;
	if (choices) return undefined;
	if (query) return [fill(query, value)];
	if (multiline) return `<${multiline}>${value}</${multiline}>`;
	if (type === 'boolean') return true;
	if (type === 'object') return recordOf(value);
	if (type === 'array') return [value];
	return type === 'number' ? Number(value) || 3 : String(value);
}

/**
 * The values of attributes that accept few values. With any other value, the block's markup would be one that
 * no block saves, and the harmful values in other attributes would have no effect.
 */
const CHOSEN: Readonly<Record<string, string>> = { mediaType: 'image', tagName: 'script' };

const fill = (schemas: BlockAttributeSchemas, value: Value) =>
	Object.fromEntries(
		Object.entries(schemas).map(([key, schema]) => [key, CHOSEN[key] ?? fillOne(schema, value)]),
	);

/** Replaces HERE in all addresses by the path of the attribute that contains the address. */
function locate(value: unknown, place: string): unknown {
	if (typeof value === 'string') return value.replaceAll('HERE', place);
	if (typeof value !== 'object' || !value) return value;
	const entries = Object.entries(value).map(([key, entry]) => [
		key,
		locate(entry, `${place}/${key}`),
	]);
	return Array.isArray(value) ? entries.map(([, entry]) => entry) : Object.fromEntries(entries);
}

type Model = Pick<typeof Blocks, 'createBlock' | 'getBlockTypes' | 'serialize'>;

/**
 * Returns the editor's block types. The types for single social networks are left out, as they are all the
 * same type under different names.
 */
const listTypes = ({ getBlockTypes }: Pick<Model, 'getBlockTypes'>) =>
	getBlockTypes().filter(({ name }) => !name.startsWith('core/social-link-'));

/** Creates a block with the harmful value for each type of the given editor. */
export function createHarmfulBlocks(
	value: Value,
	model: Pick<Model, 'createBlock' | 'getBlockTypes'>,
): Block[] {
	const types = listTypes(model);
	const create = ({ name, attributes }: BlockType, innerBlocks?: Block[]) =>
		model.createBlock(name, locate(fill(attributes, value), name) as object, innerBlocks);
	return types.map((type) => {
		const inner = types.find(({ name }) => name === innerNameOf(type, types))!;
		// No list is created here, as the editor would add an item to an empty list by itself.
		return create(type, inner.name === 'core/list' ? [] : [create(inner)]);
	});
}

/** Returns one post for each of the harmful blocks. */
export const writeHarmfulPosts = (value: Value, model: Model): string[] =>
	createHarmfulBlocks(value, model).map((block) => model.serialize([block]));

/**
 * Returns posts with harmless content, except for the value in one setting of a block's comment. There is one
 * post for each such setting.
 */
export const hideInPosts = (value: Value, model: Model): string[] =>
	listTypes(model).flatMap(({ name, attributes }) => {
		const entries = Object.entries(attributes);
		const texts = entries
			.filter(([key, { source }]) => source || /url|src|href/i.test(key))
			.map(([key, schema]) => [key, fillOne(schema, 'https://harmless.test')]);
		return entries
			.filter(([, { source, type }]) => !source && /^(?:string|object)$/.test(String(type)))
			.map(([key, schema]) => {
				const hidden = locate(fillOne(schema, value), `${name}/${key}`);
				const own = { ...Object.fromEntries(texts), [key]: hidden };
				return model.serialize([model.createBlock(name, own)]);
			});
	});
