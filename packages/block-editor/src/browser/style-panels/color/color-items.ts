// Which colours of a style a panel offers, and what a choice does to the style.
import { __ } from '@veltrane/i18n';
import type { StyleTree } from '../../../styles/config/types';
import { withValues, withoutValues } from '../style-values';

/** One value of a style. */
export interface ColorTab {
	key: string;
	label: string;
	path: string;
	isGradient?: boolean;
	/** The path of the value that can't stand beside this one. */
	replaces?: string;
}

export interface ColorItem {
	key: string;
	label: string;
	/** All of its values, also those for which the settings leave no tab. */
	paths: string[];
	/** For each circle of its row, the paths of which the first with a value is shown. */
	indicators: string[][];
	tabs: ColorTab[];
}

export type ColorSubject = 'text' | 'background' | 'link' | 'caption' | 'button' | 'heading';

/** Whether the settings leave anything to choose, of each kind and for each subject. */
export type ColorChoices = Readonly<Record<ColorSubject | 'colors' | 'gradients', boolean>>;

const TEXT = 'color.text';
const LINK = 'elements.link.color.text';
const HOVER = 'elements.link.:hover.color.text';
const LEVELS = ['h1', 'h2', 'h3', 'h4', 'h5', 'h6'];

type Parts = Pick<ColorItem, 'paths' | 'indicators' | 'tabs'>;

function backgroundAt(group: string, label: string, choices: ColorChoices): Parts {
	const [color, gradient] = [`${group}.background`, `${group}.gradient`];
	const tabs: ColorTab[] = [
		{ key: 'background', label, path: color, replaces: gradient },
		{ key: 'gradient', label: __('Gradient'), path: gradient, replaces: color, isGradient: true },
	];
	return {
		paths: [color, gradient],
		indicators: [[gradient, color]],
		tabs: tabs.filter(({ isGradient }) => (isGradient ? choices.gradients : choices.colors)),
	};
}

function toElementItem(key: string, label: string, choices: ColorChoices): ColorItem {
	const path = `elements.${key}.color.text`;
	const { paths, indicators, tabs } = backgroundAt(
		`elements.${key}.color`,
		__('Background'),
		choices,
	);
	const textTabs = choices.colors ? [{ key: 'text', label: __('Text'), path }] : [];
	const hasBackground = key !== 'caption';
	return {
		key,
		label,
		paths: [path, ...paths],
		indicators: [[path], ...(hasBackground ? indicators : [])],
		tabs: [...textTabs, ...(hasBackground ? tabs : [])],
	};
}

const toItem = (key: string, label: string, ...tabs: ColorTab[]): ColorItem => ({
	key,
	label,
	paths: tabs.map(({ path }) => path),
	indicators: tabs.map(({ path }) => [path]),
	tabs,
});

export function getColorItems(choices: ColorChoices): ColorItem[] {
	const elements = {
		caption: __('Captions'),
		button: __('Button'),
		heading: __('Heading'),
		h1: __('H1'),
		h2: __('H2'),
		h3: __('H3'),
		h4: __('H4'),
		h5: __('H5'),
		h6: __('H6'),
	};
	return [
		toItem('text', __('Text'), { key: 'text', label: __('Text'), path: TEXT }),
		{ key: 'background', label: __('Background'), ...backgroundAt('color', __('Color'), choices) },
		toItem(
			'link',
			__('Link'),
			{ key: 'link', label: __('Default'), path: LINK },
			{ key: 'hover', label: __('Hover'), path: HOVER },
		),
		...Object.entries(elements).map(([key, label]) => toElementItem(key, label, choices)),
	].filter(({ key }) => choices[LEVELS.includes(key) ? 'heading' : (key as ColorSubject)]);
}

/** The style with the colours at their paths. Links that are shown in the text's colour go on following it. */
export function withColors(
	style: StyleTree | undefined,
	colors: Readonly<Record<string, string | undefined>>,
	shown: (path: string) => string | undefined,
): StyleTree {
	const takesLinks = TEXT in colors && shown(TEXT) === shown(LINK);
	return withValues(style, { ...colors, ...(takesLinks && { [LINK]: colors[TEXT] }) });
}

export const withoutColors = (style: StyleTree | undefined): StyleTree =>
	withValues(
		withoutValues(
			style,
			'color',
			...['link', 'caption', 'button', 'heading', ...LEVELS].map((key) => `elements.${key}.color`),
		),
		{
			'elements.link.:hover': { color: undefined },
			// A block keeps its filter among its colours, and this panel could not bring it back.
			...(style?.color?.duotone !== undefined && { 'color.duotone': style.color.duotone }),
		},
	);
