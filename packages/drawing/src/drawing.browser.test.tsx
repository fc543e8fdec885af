import { installHost } from '@veltrane/host';
import { act, createRef } from 'react';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { Text } from 'react-native';
import type { View } from 'react-native';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';

import { BlockQuotation, G, HorizontalRule, INK, Path, SVG, SvgXml } from './index';

let root: ReturnType<typeof createRoot>;
let page: HTMLElement;
const host = installHost({});

const draw = (content: ReactNode) => act(async () => root.render(content));
const setDark = (isPreferredColorSchemeDark: boolean) =>
	act(async () => host.emit('preferredColorScheme', { isPreferredColorSchemeDark }));
const styleOf = (selector: string) => getComputedStyle(page.querySelector(selector)!);

beforeEach(() => {
	(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
	page = document.body.appendChild(document.createElement('div'));
	page.style.width = '300px';
	root = createRoot(page);
});

afterEach(async () => {
	await setDark(false);
	await act(async () => root.unmount());
	page.remove();
});

const RED = 'rgb(255, 0, 0)';
const BLUE = 'rgb(0, 0, 255)';

describe('a drawing', () => {
	it.each([
		['fill', { fill: RED }, RED],
		['color', { color: RED }, RED],
		['the colour of its style', { style: { color: RED } }, RED],
		['a list of styles', { style: [{ color: BLUE }, { color: RED }] }, RED],
		['fill before colour', { fill: RED, color: BLUE }, RED],
		['"currentColor"', { fill: 'currentColor', color: RED }, RED],
	])('takes its tint from %s', async (_source, props, expected) => {
		await draw(
			<SVG viewBox="0 0 24 24" width={24} height={24} {...props}>
				<Path d="M0 0h9v9z" />
			</SVG>,
		);
		expect(styleOf('path').fill).toBe(expected);
	});

	it('paints strokes in the tint and leaves unpainted what says "none"', async () => {
		await draw(
			<SVG viewBox="0 0 24 24" fill="none" style={{ color: RED }}>
				<Path d="M0 0h9v9z" stroke="currentColor" />
			</SVG>,
		);
		expect(styleOf('path').fill).toBe('none');
		expect(styleOf('path').stroke).toBe(RED);
	});

	it('shows in both colour schemes without a tint', async () => {
		await draw(
			<SVG viewBox="0 0 24 24" isPressed animated colorScheme="dark" xmlns="any" version="1.1">
				<Path d="M0 0h9v9z" />
			</SVG>,
		);
		expect(page.querySelector('svg')!.getAttribute('fill')).toBe(INK.light);
		await setDark(true);
		expect(page.querySelector('svg')!.getAttribute('fill')).toBe(INK.dark);
	});

	it('reads compact path data, mirrors, fades by style and ignores a missing clip path', async () => {
		await draw(
			<SVG viewBox="0 0 24 24" width={24} height={24}>
				<G clipPath="url(#missing)">
					<Path
						d="M4 4a2 2 0 002 2l1.5-1.5.5.5z"
						transform="scale(-1,1) translate(-24,0)"
						{...{ style: { opacity: 0.25, fillRule: 'evenodd' } }}
					/>
				</G>
			</SVG>,
		);
		const left = page.querySelector('svg')!.getBoundingClientRect().left;
		const shape = page.querySelector('path')!.getBoundingClientRect();
		expect([shape.left - left, shape.width].map(Math.round)).toEqual([16, 4]);
		expect(styleOf('path').opacity).toBe('0.25');
		expect(styleOf('path').fillRule).toBe('evenodd');
	});

	it('is drawn from a whole document', async () => {
		await draw(<SvgXml xml='<svg viewBox="0 0 9 9"><path fill="#f00" d="M0 0h9v9z"/></svg>' />);
		expect(styleOf('path').fill).toBe(RED);
	});
});

describe('HorizontalRule', () => {
	const pieces = () =>
		[...page.querySelectorAll<HTMLElement>('[data-testid=row] > div')].filter(
			(piece) => !piece.textContent,
		);

	it.each([
		['light', 'rgb(200, 215, 225)'],
		['dark', 'rgb(100, 105, 112)'],
	])('fills the row with one line in the %s scheme', async (scheme, colour) => {
		await setDark(scheme === 'dark');
		await draw(<HorizontalRule testID="row" text="" marginLeft={20} style={{ marginLeft: 5 }} />);
		const [line, ...others] = pieces();
		expect(others).toEqual([]);
		expect(line!.getBoundingClientRect()).toMatchObject({ width: 295, height: 2 });
		expect(getComputedStyle(line!).backgroundColor).toBe(colour);
	});

	it('puts the text between two equal pieces, which keep 10 beside a long one', async () => {
		await draw(<HorizontalRule testID="row" text="More" lineStyle={{ backgroundColor: RED }} />);
		const [first, second] = pieces().map((piece) => piece.getBoundingClientRect().width);
		expect(first).toBe(second);
		expect(getComputedStyle(pieces()[0]!).backgroundColor).toBe(RED);
		await draw(<HorizontalRule testID="row" text={'A text wider than its row. '.repeat(9)} />);
		expect(pieces().map((piece) => piece.getBoundingClientRect().width)).toEqual([10, 10]);
	});
});

describe('BlockQuotation', () => {
	it.each([
		['black', {}, 'rgb(0, 0, 0)', '0px'],
		['the base text colour', { baseColors: { color: { text: BLUE } } }, BLUE, '0px'],
		['the text colour', { color: RED, baseColors: { color: { text: BLUE } } }, RED, '0px'],
		['its own border colour', { color: RED, borderLeftColor: BLUE }, BLUE, '0px'],
		['black', { backgroundColor: RED, paddingTop: 2 }, 'rgb(0, 0, 0)', '13px'],
	])('has a border in %s', async (_source, style, border, padding) => {
		const ref = createRef<View>();
		await draw(<BlockQuotation ref={ref} style={style} />);
		const box = getComputedStyle(ref.current as unknown as Element);
		expect([box.borderLeftColor, box.paddingTop]).toEqual([border, padding]);
		expect([box.borderLeftWidth, box.paddingLeft]).toEqual(['4px', '16px']);
	});

	it('restyles the citation and the value, and nothing else', async () => {
		const seen: object[] = [];
		const Part = (props: {
			identifier?: string;
			attributeKey?: string;
			style?: object;
			tagsToEliminate?: string[];
		}) => {
			seen.push(props);
			return <Text>part</Text>;
		};
		await draw(
			<BlockQuotation style={{ color: RED }}>
				<Part identifier="value" />
				{null}
				<Part attributeKey="value" />
				<Part identifier="citation" attributeKey="value" style={{ margin: 9 }} />
				<Part attributeKey="citation" />
			</BlockQuotation>,
		);
		const citation = { marginTop: 16, fontSize: 14, color: RED };
		expect(seen).toEqual([
			{ identifier: 'value', tagsToEliminate: ['div'], style: { color: RED } },
			{ attributeKey: 'value' },
			{ identifier: 'citation', attributeKey: 'value', style: citation },
			{ attributeKey: 'citation', style: citation },
		]);
	});
});
