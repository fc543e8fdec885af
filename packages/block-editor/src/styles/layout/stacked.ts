// The two layouts that stack their blocks one below the other: flow and constrained.
import { __, sprintf } from '@veltrane/i18n';
import { getCSSRules, toDeclarations } from '@veltrane/style-rules';
import { ORDINARY_CHILDREN, appendSelectors } from './definitions';
import { getOwnGapCSS } from './gap';
import type {
	AlignmentEntry,
	BlockAlignment,
	Layout,
	LayoutStyleOptions,
	LayoutType,
} from './types';

const PLAIN_SIZE = /^[1-9]\d*(?:px|r?em|%|[sld]?v(?:[whib]|min|max))?$/i;

/** Describes how wide blocks are without an alignment and with the wide one, if the width is a plain length. */
export function getAlignmentsInfo({ contentSize, wideSize, type }: Layout) {
	const info: Partial<Record<BlockAlignment, string>> = {};
	// translators: %s: a width, such as 600px.
	const hint = (size: string) => sprintf(__('Max %s wide'), size);
	if (type === 'constrained' && contentSize && PLAIN_SIZE.test(contentSize)) {
		info.none = hint(contentSize);
	}
	if (wideSize && PLAIN_SIZE.test(wideSize)) info.wide = hint(wideSize);
	return info;
}

function getAlignments(layout: Layout, hasWidths: boolean): AlignmentEntry[] {
	const info = getAlignmentsInfo(layout);
	const names = (layout.alignments ?? [
		...(hasWidths && layout.wideSize ? ['wide'] : []),
		...(hasWidths && layout.contentSize ? ['full'] : []),
		'left',
		'center',
		'right',
	]) as readonly BlockAlignment[];
	const all = names.includes('none') ? names : ['none' as const, ...names];
	return all.map((name) => (info[name] ? { name, info: info[name] } : { name }));
}

/** The layout in which blocks are as wide as their container. */
export const flow: LayoutType = {
	name: 'default',
	get label() {
		return __('Flow');
	},
	getLayoutStyle: (options) => getOwnGapCSS('default', options),
	getOrientation: () => 'vertical',
	getAlignments: (layout, isBlockBasedTheme) => getAlignments(layout, !isBlockBasedTheme),
};

const line = (tabs: number) => `\n${'\t'.repeat(tabs)}`;

const rule = (selector: string, values: Record<string, string>) =>
	`${line(5)}${selector} {${toDeclarations(Object.entries(values))
		.map((text) => `${line(6)}${text};`)
		.join('')}${line(5)}}`;

function getWidthRules({ selector, layout = {} }: LayoutStyleOptions): string {
	const { contentSize, wideSize, justifyContent } = layout;
	const ordinary = appendSelectors(selector, ORDINARY_CHILDREN);
	const margin = (side: string) => `${justifyContent === side ? '0' : 'auto'} !important`;
	const widths = [
		rule(ordinary, {
			'max-width': contentSize || wideSize || '',
			'margin-left': margin('left'),
			'margin-right': margin('right'),
		}),
		rule(`${appendSelectors(selector, '> .alignwide')} `, {
			'max-width': wideSize || contentSize || '',
		}),
		rule(appendSelectors(selector, '> .alignfull'), { 'max-width': 'none' }),
		line(4),
	];
	const isAtSide = justifyContent === 'left' || justifyContent === 'right';
	return (
		(contentSize || wideSize ? widths.join('') : '') +
		(isAtSide
			? `${ordinary}${line(3)}{ margin-${justifyContent}: ${margin(justifyContent)}; }`
			: '')
	);
}

const MARGINS: Readonly<Record<string, string>> = {
	paddingRight: 'margin-right',
	paddingLeft: 'margin-left',
};

/** Negative margins let blocks of full width reach across the container's padding. */
const getBleedRules = ({ selector, style }: LayoutStyleOptions): string =>
	getCSSRules({ spacing: style?.spacing })
		.filter(({ key }) => MARGINS[key])
		.map(({ key, value }) => {
			const margin = { [MARGINS[key]!]: `calc(${String(value)} * -1)` };
			return rule(appendSelectors(selector, '> .alignfull'), margin) + line(5);
		})
		.join('');

/** The layout in which blocks are as wide as the theme's content, unless they are aligned wide or full. */
export const constrained: LayoutType = {
	name: 'constrained',
	get label() {
		return __('Constrained');
	},
	getLayoutStyle: (options) =>
		getWidthRules(options) + getBleedRules(options) + getOwnGapCSS('constrained', options),
	getOrientation: () => 'vertical',
	getAlignments: (layout) => getAlignments(layout, true),
};
