/*
 * Renders controls in a real browser inside a block editor provider and checks what they take from
 * its settings and from block types. `show` mounts the content and registers its removal, so each
 * test starts it once and then queries the page. The assertions on elements are retried, which
 * gives React time to render.
 */
import { type Block, registerBlockType } from '@veltrane/blocks';
import { KitProvider } from '@veltrane/components/browser';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { BlockEditorProvider } from '../..';
import { useBorderPanelLabel } from './border/border-panel';
import { ColorGradientControl } from './color/color-gradient-control';
import { FontFamilyControl } from './typography/font-family-control';

const DAWN = 'linear-gradient(135deg,#fff 0%,#00f 100%)';
const NO_BLOCKS: Block[] = [];
/**
 * The font's name is empty on purpose of the label check below: the option has to fall back to the
 * CSS value "serif".
 */
const SETTINGS = {
	__experimentalFeatures: {
		border: { style: true },
		color: { gradients: { theme: [{ name: 'Dawn', slug: 'dawn', gradient: DAWN }] } },
		shadow: { presets: { theme: [{ slug: 'hard', shadow: '1px 1px' }] } },
		typography: { fontFamilies: { theme: [{ name: '', slug: 'book', fontFamily: 'serif' }] } },
	},
};
const keep = () => {};

function show(content: ReactNode): HTMLElement {
	const element = document.body.appendChild(document.createElement('div'));
	const root = createRoot(element);
	root.render(
		<BlockEditorProvider value={NO_BLOCKS} onChange={keep} onInput={keep} settings={SETTINGS}>
			<KitProvider>{content}</KitProvider>
		</BlockEditorProvider>,
	);
	// Without this, the controls of one test would still be on the page when the next one queries
	// it.
	onTestFinished(() => {
		root.unmount();
		element.remove();
	});
	return element;
}

test('controls offer what the settings have where the caller names nothing; a colour replaces a gradient', async () => {
	const [onColorChange, onGradientChange] = [vi.fn(), vi.fn()];
	// Neither `fontFamilies` nor a list of gradients is passed, so both have to come from
	// `SETTINGS`.
	show(
		<>
			<FontFamilyControl onChange={keep} />
			<ColorGradientControl
				label="Overlay"
				colors={[{ name: 'Sea', color: '#00f' }]}
				gradientValue={DAWN}
				{...{ onColorChange, onGradientChange }}
			/>
		</>,
	);
	// The text of the two options joined: "Default" and "serif".
	await expect.element(page.getByLabelText('Font')).toHaveTextContent('Defaultserif');
	await page.getByRole('tab', { name: 'Gradient' }).click();
	await expect
		.element(page.getByRole('option', { name: 'Dawn' }))
		.toHaveAttribute('aria-selected', 'true');
	await page.getByRole('tab', { name: 'Color' }).click();
	await page.getByRole('option', { name: 'Sea' }).click();
	// One call with the colour, and one call without arguments, which clears the gradient.
	expect([onColorChange.mock.calls, onGradientChange.mock.calls]).toEqual([[['#00f']], [[]]]);
});

test('a border panel is named after what its block supports', async () => {
	const border = { __experimentalBorder: { style: true } };
	const types = { both: { ...border, shadow: true }, shadow: { shadow: true }, border, none: {} };
	for (const [name, supports] of Object.entries(types)) {
		registerBlockType(`test/${name}`, {
			title: name,
			category: 'text',
			supports,
			save: () => null,
		});
	}
	// The semicolon separates the labels in the joined text. The last "Border" belongs to `none`,
	// which supports neither feature.
	const Label = ({ name }: { name: string }) => `${useBorderPanelLabel({ blockName: name })};`;
	const element = show(
		Object.keys(types).map((name) => <Label key={name} name={`test/${name}`} />),
	);
	await expect.element(element).toHaveTextContent('Border & Shadow;Shadow;Border;Border;');
});
