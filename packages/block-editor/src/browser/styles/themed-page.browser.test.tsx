import {
	type Block,
	createBlock,
	__unstableGetBlockProps as getBlockProps,
	registerBlockStyle,
	registerBlockType,
	serialize,
} from '@veltrane/blocks';
import { withFilters } from '@veltrane/components';
import { type ReactNode, useMemo, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { beforeAll, expect, onTestFinished, test } from 'vitest';
import { __unstableEditorStyles as EditorStyles, privateApis } from '.';
import { BlockEditorProvider } from '../..';
import { unlock } from '../../lock-unlock';
import type { GlobalStylesConfig } from '../../styles/config/types';
import type { RootProps } from '../../styles/supports/feature';
import type * as directory from './directory';

const { GlobalStylesContext, useGlobalStyle, useGlobalStylesOutput, useGlobalStylesReset } =
	unlock<typeof directory>(privateApis);

const THEME: GlobalStylesConfig = {
	settings: {
		useRootPaddingAwareAlignments: true,
		color: {
			palette: {
				theme: [
					{ name: 'Night', slug: 'night', color: '#000011' },
					{ name: 'Accent', slug: 'accent2', color: '#ff0000' },
				],
			},
			duotone: { theme: [{ slug: 'gray', colors: ['#000', '#fff'] }] },
		},
		typography: {
			fluid: { minViewportWidth: '10px', maxViewportWidth: '20px' },
			fontSizes: {
				theme: [{ name: 'Large', slug: 'large', size: '40px', fluid: { max: '48px' } }],
			},
		},
		layout: { contentSize: '100px', wideSize: '200px' },
	},
	styles: {
		color: { background: 'var:preset|color|night', text: 'white' },
		spacing: { blockGap: '7px', padding: { left: '5px' } },
		elements: { link: { color: { text: 'var:preset|color|accent2' } } },
		blocks: {
			'test/box': {
				border: { width: '1px', style: 'solid' },
				css: '& b{font-weight: 300}',
				variations: { round: { border: { radius: '9px' } } },
			},
		},
	},
};

beforeAll(() => {
	registerBlockType('test/box', {
		title: 'Box',
		category: 'text',
		apiVersion: 3,
		supports: { align: true, color: true, layout: true, typography: { fontSize: true } },
		save: () => (
			<div {...getBlockProps()}>
				<a href="#a">link</a>
				<b>bold</b>
			</div>
		),
	});
	registerBlockStyle('test/box', { name: 'round', label: 'Round' });
});

const NO_BLOCKS: Block[] = [];
const keep = () => {};

function Canvas({ children }: { children: ReactNode }): ReactNode {
	const [styles] = useGlobalStylesOutput();
	const [, setBackground] = useGlobalStyle('color.background');
	const [canReset] = useGlobalStylesReset();
	return (
		<div className="editor-styles-wrapper">
			<EditorStyles styles={styles} scope=".editor-styles-wrapper" />
			<button disabled={!canReset} onClick={() => setBackground('white')} />
			{children}
		</div>
	);
}

function Site({ children }: { children: ReactNode }): ReactNode {
	const [user, setUserConfig] = useState(THEME);
	const context = useMemo(() => ({ user, merged: user, setUserConfig }), [user]);
	const settings = useMemo(() => ({ __experimentalFeatures: user.settings }), [user]);
	return (
		<BlockEditorProvider value={NO_BLOCKS} onChange={keep} onInput={keep} settings={settings}>
			<GlobalStylesContext value={context}>
				<Canvas>{children}</Canvas>
			</GlobalStylesContext>
		</BlockEditorProvider>
	);
}

function show(content: ReactNode) {
	const page = document.body.appendChild(document.createElement('div'));
	const root = createRoot(page);
	const change = (next: ReactNode) => root.render(<Site>{next}</Site>);
	change(content);
	onTestFinished(() => {
		root.unmount();
		page.remove();
	});
	const look = (selector: string, ...names: string[]) => {
		const element = page.querySelector(selector);
		return element && names.map((name) => getComputedStyle(element).getPropertyValue(name));
	};
	return { page, look, change };
}

test('the private interface holds all that other packages take from it', () => {
	const names = `AdvancedPanel BackgroundPanel BorderPanel ColorPanel DimensionsPanel FiltersPanel
		GlobalStylesContext ImageSettingsPanel TypographyPanel areGlobalStyleConfigsEqual
		getBlockCSSSelector getBlockSelectors getGlobalStylesChanges getLayoutStyles toStyles
		useGlobalSetting useGlobalStyle useGlobalStyleLinks useGlobalStylesOutput
		useGlobalStylesOutputWithConfig useGlobalStylesReset useHasBackgroundPanel useHasBorderPanel
		useHasBorderPanelControls useHasColorPanel useHasDimensionsPanel useHasFiltersPanel
		useHasImageSettingsPanel useHasTypographyPanel useSettingsForBlockElement
		ExperimentalBlockEditorProvider getRichTextValues PrivateRichText cleanEmptyObject`;
	const apis = unlock<Record<string, unknown>>(privateApis);
	expect(names.split(/\s+/).filter((name) => !apis[name])).toEqual([]);
});

test('a theme styles a saved post, and nothing outside the canvas', async () => {
	const __html = serialize([
		createBlock('test/box', { className: 'is-style-round', fontSize: 'large' }),
		createBlock('test/box', { align: 'wide', textColor: 'accent2' }),
	]);
	const { page, look } = show(
		<main
			className="is-layout-constrained has-global-padding"
			dangerouslySetInnerHTML={{ __html }}
		/>,
	);
	await expect
		.poll(() => look('.is-style-round', 'max-width', 'font-size', 'border-radius', 'color'))
		.toEqual(['100px', '48px', '9px', 'rgb(255, 255, 255)']);
	expect(look('.alignwide', 'max-width', 'margin-top', 'border-top-width', 'color')).toEqual([
		'200px',
		'7px',
		'1px',
		'rgb(255, 0, 0)',
	]);
	expect([look('a', 'color'), look('b', 'font-weight'), look('main', 'padding-left')]).toEqual([
		['rgb(255, 0, 0)'],
		['300'],
		['5px'],
	]);
	expect(page.querySelector('filter#vt-duotone-gray')).toBeInstanceOf(SVGFilterElement);
	expect(getComputedStyle(page).color).not.toBe('rgb(255, 255, 255)');

	expect(document.body.classList).toContain('is-dark-theme');
	page.querySelector('button')!.click();
	await expect.poll(() => document.body.className).not.toContain('is-dark-theme');
});

test("a block's wrapper gets its supports' classes and sheets, which go with it", async () => {
	interface Props extends Pick<Block, 'clientId' | 'name' | 'attributes'> {
		wrapperProps?: RootProps;
		__unstableLayoutClassNames?: string;
	}
	const Wrapped = withFilters('editor.BlockListBlock')((props: Props) => (
		<section {...props.wrapperProps}>
			<div className={props.__unstableLayoutClassNames}>
				<a href="#a">link</a>
			</div>
		</section>
	));
	const block = createBlock('test/box', {
		align: 'wide',
		backgroundColor: 'accent2',
		layout: { type: 'flex', justifyContent: 'right' },
		style: { elements: { link: { color: { text: 'blue' } } } },
	});
	const { page, look, change } = show(<Wrapped {...block} />);
	await expect.poll(() => look('a', 'color')).toEqual(['rgb(0, 0, 255)']);
	expect(look('[data-align=wide].has-link-color', 'background-color')).toEqual(['rgb(255, 0, 0)']);
	expect(look('.vt-block-test-box-is-layout-flex', 'display', 'justify-content')).toEqual([
		'flex',
		'flex-end',
	]);

	change(null);
	await expect.poll(() => page.textContent).not.toMatch(/vt-elements|vt-container/);
});
