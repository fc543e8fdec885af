// The colours of a style that a panel offers, and the changes that a choice makes to the style.
import { __ } from '@veltrane/i18n';
import type { StyleTree } from '../../../styles/config/types';
import { withValues, withoutValues } from '../style-values';

/** A tab in which the user chooses one colour or gradient of a style. */
export interface ColorTab {
	key: string;
	label: string;
	path: string;
	isGradient?: boolean;
	/** The path of the value that is removed when this one is set, as a gradient replaces a colour. */
	replaces?: string;
}

export interface ColorItem {
	key: string;
	label: string;
	/**
	 * The paths of all values of the item, including those that have no tab because the settings don't allow
	 * them.
	 */
	paths: string[];
	/**
	 * The paths for each colour circle in the item's row. A circle shows the first of its paths that has a
	 * value.
	 */
	indicators: string[][];
	tabs: ColorTab[];
}

export type ColorSubject = 'text' | 'background' | 'link' | 'caption' | 'button' | 'heading';

/**
 * Whether the settings offer any colours and any gradients, and whether they allow a colour for each subject.
 */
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

/**
 * Returns the style with the colours set at their paths. If links have the same colour as the text, they also
 * get the new text colour.
 */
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
			// A block's duotone filter is stored among its colours. It is kept, as the user couldn't restore
			// it in this panel.
			...(style?.color?.duotone !== undefined && { 'color.duotone': style.color.duotone }),
		},
	);
