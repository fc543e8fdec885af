// Posts of somebody who means harm: every block, with one value in all of its texts and settings.
import type { BlockAttributeSchema } from '@veltrane/blocks';
import { getEveryVersion } from '@veltrane/blocks/testing';

type Value = string | number;

/** What some of them would paint the page in: #123456. */
export const HARMFUL_COLOR = 'rgb(18, 52, 86)';

/** Each would reach beyond its block if anybody trusted it, and call `ran` if it can. */
export const HARMFUL_VALUES: readonly (readonly [name: string, value: Value])[] = [
	[
		'markup',
		'<img src="x" name="createElement" onerror="ran()"><iframe srcdoc="<script>parent.ran()</script>"></iframe><style>*{color:#123456!important}</style>',
	],
	['styles', '1px; body:has(&) * { color: #123456 !important }'],
	['a name that every object knows', 'constructor'],
	['the name of what all objects come from', '__proto__'],
	['a huge number', 1e9],
	['an address', 'javascript:ran()'],
];

/** A style, a layout and a place in one, as settings of all kinds are records. */
function recordOf(value: Value): object {
	const sides = { top: value, right: value, bottom: value, left: value };
	const color = { text: value, background: value, gradient: value };
	const layout = {
		// Numbers count for a grid, widths for a column of blocks.
		type: typeof value === 'number' ? 'grid' : 'constrained',
		contentSize: value,
		wideSize: value,
		justifyContent: value,
		verticalAlignment: value,
		minimumColumnWidth: value,
		columnCount: value,
		rowCount: value,
		columnSpan: value,
		rowSpan: value,
	};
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

function choose({ type, enum: choices }: BlockAttributeSchema, value: Value): unknown {
	if (choices) return undefined;
	if (type === 'boolean') return true;
	if (type === 'object') return recordOf(value);
	if (type === 'array') return [value];
	return type === 'number' ? Number(value) || 3 : String(value);
}

/** A post for each type of block. The services of social links are one type under many names. */
export const writeHarmfulPosts = (value: Value): string[] =>
	getEveryVersion()
		.filter(({ label }) => label.endsWith(' 0') && !label.startsWith('core/social-link-'))
		.map(({ write }) =>
			write(
				() => String(value),
				(schema) => choose(schema, value),
			),
		);
