import { __ } from '@veltrane/i18n';
import { appendSelectors } from './definitions';
import { getOwnGapCSS } from './gap';
import type { Layout, LayoutType } from './types';

type Values = Readonly<Record<string, string>>;

const SIDEWAYS = { left: 'flex-start', right: 'flex-end', center: 'center' };
const ALONG_ROW: Values = { ...SIDEWAYS, 'space-between': 'space-between' };
const ACROSS_STACK: Values = { ...SIDEWAYS, stretch: 'stretch' };
const VERTICAL: Values = {
	top: 'flex-start',
	center: 'center',
	bottom: 'flex-end',
	stretch: 'stretch',
	'space-between': 'space-between',
};

/** Looks up only own members, as a post may contain any name, also one such as "constructor". */
const read = (values: Values, name = '') =>
	Object.hasOwn(values, name) ? values[name] : undefined;

function getDeclarations(layout: Layout): string[] {
	const { flexWrap, justifyContent, verticalAlignment } = layout;
	const vertical = read(VERTICAL, verticalAlignment);
	const alignment =
		flex.getOrientation(layout) === 'horizontal'
			? { 'align-items': vertical, 'justify-content': read(ALONG_ROW, justifyContent) }
			: {
					'justify-content': vertical,
					'flex-direction': 'column',
					'align-items': read(ACROSS_STACK, justifyContent) ?? 'flex-start',
				};
	return Object.entries({ 'flex-wrap': flexWrap === 'nowrap' && flexWrap, ...alignment })
		.filter(([, value]) => value)
		.map(([name, value]) => `${name}: ${value}`);
}

/** The layout that arranges its blocks in a row or a column. */
export const flex: LayoutType = {
	name: 'flex',
	get label() {
		return __('Flex');
	},
	getLayoutStyle(options) {
		const text = getDeclarations(options.layout ?? {}).join('; ');
		const rule = text && `${appendSelectors(options.selector)} {\n\t\t\t\t${text};\n\t\t\t}`;
		return rule + getOwnGapCSS('flex', options);
	},
	getOrientation: ({ orientation = 'horizontal' }) => orientation,
	getAlignments: () => [],
};
