// Posts of somebody who means harm: every block, with one value in all of its texts and settings.
import type * as Blocks from '../index';
import type { Block, BlockAttributeSchema, BlockAttributeSchemas, BlockType } from '../types';
import { innerNameOf } from './inner-name';

type Value = string | number;

/** What some of them would paint the page in: #123456. */
export const HARMFUL_COLOR = 'rgb(18, 52, 86)';

/** A site that hears of the reader by every request. An address on it names the attribute that holds it. */
export const ELSEWHERE = 'https://elsewhere.test';

/** The paths there that a block may ask for without being told: those of what it is there to show. */
export const SHOWN = /\/(?:pictures?|url|mediaUrl|src|poster)$/;

/** Each would reach beyond its block if anybody trusted it, and call `ran` if it can. */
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

/** A style, a layout and a place in one, as settings of all kinds are records. */
function recordOf(value: Value): object {
	const sides = { top: value, right: value, bottom: value, left: value };
	const color = { text: value, background: value, gradient: value };
	const place = { columnSpan: value, rowSpan: value, justifyContent: value };
	// Numbers count for a grid, widths for a column of blocks.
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

/** Any other value would make markup that no block saves, and so hide all the others. */
const CHOSEN: Readonly<Record<string, string>> = { mediaType: 'image', tagName: 'script' };

const fill = (schemas: BlockAttributeSchemas, value: Value) =>
	Object.fromEntries(
		Object.entries(schemas).map(([key, schema]) => [key, CHOSEN[key] ?? fillOne(schema, value)]),
	);

/** The same with the way to each address written in it. */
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

/** The services of social links are one type under many names. */
const listTypes = ({ getBlockTypes }: Pick<Model, 'getBlockTypes'>) =>
	getBlockTypes().filter(({ name }) => !name.startsWith('core/social-link-'));

/** A block of each type that the given editor has. */
export function createHarmfulBlocks(
	value: Value,
	model: Pick<Model, 'createBlock' | 'getBlockTypes'>,
): Block[] {
	const types = listTypes(model);
	const create = ({ name, attributes }: BlockType, innerBlocks?: Block[]) =>
		model.createBlock(name, locate(fill(attributes, value), name) as object, innerBlocks);
	return types.map((type) => {
		const inner = types.find(({ name }) => name === innerNameOf(type, types))!;
		// An empty list gets an item by itself.
		return create(type, inner.name === 'core/list' ? [] : [create(inner)]);
	});
}

/** A post with each of them. */
export const writeHarmfulPosts = (value: Value, model: Model): string[] =>
	createHarmfulBlocks(value, model).map((block) => model.serialize([block]));

/** Posts that say harmless things but for one setting in a block's comment: one for each setting that there is. */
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
