import { store as blockEditorStore } from '@veltrane/block-editor';
import { createBlock } from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { store as interfaceStore } from '@veltrane/interface';
import { useEffect } from 'react';
import { createRoot } from 'react-dom/client';
import { afterAll, beforeAll, expect, it, onTestFinished, vi } from 'vitest';
import { type Locator, page, userEvent } from 'vitest/browser';
import { RestSite } from '../host/site/rest/site';
import { findBarriers } from '../testing/accessibility';
import { GridItemTools } from './grid-item-tools';
import { Workspace } from './workspace';

const site = new RestSite().connect();
const root = createRoot(document.body.appendChild(document.createElement('div')));
let registry: Registry;

function Stores() {
	const own = useRegistry();
	useEffect(() => void (registry = own), [own]);
	return null;
}

const control = (role: string, name: string) => page.getByRole(role, { name, exact: true });
const attributes = () => registry.select(blockEditorStore).getSelectedBlock()!.attributes;
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];

/** Returns the element of the block with this text. `group` returns that of the block's container. */
const block = (text: string) =>
	all('[data-block]').findLast((element) => element.textContent.includes(text))!;
const group = (text: string) => block(text).parentElement!.closest<HTMLElement>('[data-block]')!;

function edges(element: Element | undefined) {
	const {
		left = NaN,
		top = NaN,
		right = NaN,
		bottom = NaN,
	} = element?.getBoundingClientRect() ?? {};
	const round = Math.round;
	return { left: round(left), top: round(top), right: round(right), bottom: round(bottom) };
}

const choose = (element: HTMLElement) =>
	registry.dispatch(blockEditorStore).selectBlock(element.dataset.block!);

/** Presses a control by the keyboard alone. */
async function press(target: Locator, keys = '{Enter}'): Promise<void> {
	await expect.element(target).toBeInTheDocument();
	target.element().focus();
	await userEvent.keyboard(keys);
}

const write = (name: string, text: string) =>
	press(control('spinbutton', name), `{Control>}a{/Control}${text}`);

const undo = () => userEvent.keyboard('{Control>}z{/Control}');

/** Gives the block these attributes instead of its style, and selects it. */
function chooseWith(element: HTMLElement, given: object): void {
	const blocks = registry.dispatch(blockEditorStore);
	blocks.updateBlockAttributes(element.dataset.block!, { style: undefined, ...given });
	choose(element);
}

const hasNoBarriers = async () => expect(await findBarriers()).toEqual([]);

beforeAll(async () => {
	await page.viewport(1280, 1400);
	root.render(
		<Workspace type="page" id={107}>
			<GridItemTools />
			<Stores />
		</Workspace>,
	);
	await page.getByText('Apples').last().findElement();
});
afterAll(() => root.unmount());

it('changes nothing by showing the settings of blocks', async () => {
	for (const element of all('[data-block]')) {
		choose(element);
		await press(control('button', 'Advanced'), '{Tab}');
	}
	expect(registry.select(coreStore).hasEditsForEntityRecord('postType', 'page', 107)).toBe(false);
});

it("holds a group's blocks to a width, and to a side", async () => {
	choose(group('stalls'));
	await write('Wide', '200');
	await expect.element(control('spinbutton', 'Content')).toHaveValue(200);
	await expect.poll(() => block('stalls').offsetWidth).toBe(200);
	await press(control('radio', 'Justify items center'), '{ArrowRight}');
	await expect.poll(() => edges(block('stalls')).right).toBe(edges(group('stalls')).right);
	await control('spinbutton', 'Content').fill('-5');
	expect(attributes().layout).toMatchObject({ contentSize: '0', wideSize: '200px' });
	await hasNoBarriers();

	await press(control('switch', 'Inner blocks use content width'), ' ');
	expect(attributes().layout).toEqual({ type: 'default' });
	await expect.poll(() => block('stalls').offsetWidth).toBe(group('stalls').offsetWidth);
});

it('makes groups and headings as wide as the theme allows', async () => {
	const { insertBlock } = registry.dispatch(blockEditorStore);
	insertBlock(createBlock('core/heading', { content: 'Mornings' }));
	await expect.poll(() => block('Mornings')).toBeDefined();
	for (const element of [group('stalls'), block('Mornings')]) {
		choose(element);
		const width = element.offsetWidth;
		// The buttons are clicked and not pressed by keys, as a selected text takes the focus.
		await control('button', 'Align').click();
		await control('button', 'Wide width').click();
		await expect.poll(() => element.offsetWidth).toBeGreaterThan(width);
	}
});

it('spreads a row from its toolbar, and turns it into a stack', async () => {
	choose(group('Monday'));
	// Whoever has used the mouse before goes on by keys from here.
	await userEvent.keyboard('{Tab}');
	await press(control('button', 'Change items justification'));
	await expect.element(control('menuitemradio', 'Justify items left')).toBeChecked();
	await hasNoBarriers();
	await userEvent.keyboard('{End}{Enter}');
	await expect.poll(() => edges(block('Saturday')).right).toBe(edges(group('Monday')).right);

	await press(control('switch', 'Allow to wrap to multiple lines'), ' ');
	await press(control('radio', 'Horizontal'), '{ArrowRight}');
	expect(attributes().layout).toEqual({
		type: 'flex',
		orientation: 'vertical',
		justifyContent: 'left',
		flexWrap: 'nowrap',
	});
	await expect.poll(() => edges(block('Saturday')).left).toBe(edges(block('Monday')).left);
	await control('button', 'Change vertical alignment').click();
	await control('menuitemradio', 'Space between').click();
	expect(attributes().layout.verticalAlignment).toBe('space-between');
});

it("draws a grid's cells while its columns change, and stretches a block over several", async () => {
	const cells = () => all('.block-editor-grid-visualizer__item');
	choose(group('Herring'));
	await expect.poll(() => cells().length).toBe(6);
	await write('Minimum column width', '7');
	await control('combobox', 'Select unit').first().selectOptions('px');
	expect(attributes().layout.minimumColumnWidth).toBe('112px');
	await expect.poll(() => cells().length).toBe(5);

	await press(control('radio', 'Auto'), '{ArrowRight}');
	await press(control('slider', 'Columns'), '{ArrowRight}');
	await expect.poll(() => cells().length).toBe(8);
	await expect.poll(() => edges(cells()[4])).toEqual(edges(block('Apples')));
	await hasNoBarriers();
	await press(control('radio', 'Manual'), '{ArrowLeft}');
	expect(attributes().layout).toMatchObject({ columnCount: null, minimumColumnWidth: '112px' });
	await userEvent.keyboard('{ArrowRight}');
	await expect.element(control('spinbutton', 'Columns')).toHaveValue(4);
	await write('Columns', '{Backspace}');
	expect(attributes().layout.columnCount).toBe('1');
	await userEvent.keyboard('3');

	await userEvent.click(block('Herring'));
	const handles = () => all('.components-resizable-box__handle').map(({ ariaLabel }) => ariaLabel);
	await expect.poll(handles).toEqual(['Resize on the right', 'Resize at the bottom']);
	expect(cells()).toEqual([]);
	const third = edges(block('Rye bread'));
	await press(control('button', 'Resize on the right'), '{ArrowRight}');
	expect(attributes().style.layout).toEqual({ columnSpan: 2, rowSpan: 1 });
	await expect.poll(() => edges(block('Mussels'))).toEqual(third);
	await expect
		.poll(() => edges(page.getByText('2 × 1').element()))
		.toMatchObject({ left: edges(block('Herring')).left, bottom: third.top });
	await hasNoBarriers();
	await userEvent.dragAndDrop(control('button', 'Resize at the bottom'), block('Rye bread'));
	expect(attributes().style.layout).toEqual({ columnSpan: 2, rowSpan: 2 });
	registry
		.dispatch(blockEditorStore)
		.moveBlocksDown([block('Herring').dataset.block!], group('Herring').dataset.block);
	await expect.poll(handles).toContain('Resize on the left');
	const canvas = all('.editor-styles-wrapper')[0]!;
	canvas.style.zoom = '0.5';
	onTestFinished(() => void (canvas.style.zoom = ''));
	await press(control('button', 'Resize on the left'), '{ArrowLeft}');
	expect(attributes().style.layout).toEqual({ columnSpan: 3, rowSpan: 2 });
});

it("paints a block with the theme's colours, warns of a pale text, and resets the colours alone", async () => {
	const look = (name: string) => getComputedStyle(block('stalls')).getPropertyValue(name);
	const warnings = () => all('.components-notice').map(({ textContent }) => textContent);
	async function paint(part: string, color: string): Promise<void> {
		await press(control('button', `Color ${part} styles`));
		await press(page.getByRole('option', { name: color }));
		await userEvent.keyboard('{Escape}');
	}
	await userEvent.click(block('stalls'));
	await control('combobox', 'Font size').selectOptions('Large');
	await write('Line height', '2');
	await paint('Background', 'Sand');
	await paint('Text', 'Foam');
	const style = { typography: { lineHeight: 2 } };
	expect(attributes()).toMatchObject({ textColor: 'foam', backgroundColor: 'sand', style });
	await expect.poll(() => look('background-color')).toBe('rgb(243, 233, 210)');
	expect(getComputedStyle(page.getByText('stalls').last().element()).fontSize).toBe('24px');
	await expect.poll(warnings).toEqual([expect.stringMatching(/Try using a darker background/)]);
	await paint('Background', 'Sea');
	await expect.poll(warnings).toEqual([]);
	await hasNoBarriers();

	await press(control('button', 'Color options'));
	await press(control('menuitem', 'Reset all'));
	await userEvent.keyboard('{Escape}');
	const { textColor, backgroundColor, fontSize, style: left } = attributes();
	expect([textColor, backgroundColor, fontSize, left]).toEqual([
		undefined,
		undefined,
		'large',
		style,
	]);
	await expect.poll(() => look('background-color')).toBe('rgba(0, 0, 0, 0)');
});

it('shows colours and menus within a narrow window, which the sidebar fills', async () => {
	await page.viewport(480, 900);
	onTestFinished(() => page.viewport(1280, 1400));
	// The first click shows the tools of the block, which must not move the word away from the second one.
	registry.dispatch(blockEditorStore).clearSelectedBlock();
	await page
		.getByText('The stalls open at six.')
		.last()
		.dblClick({ position: { x: 8, y: 8 } });
	await expect.poll(() => String(getSelection())).toBe('The');
	await control('button', 'Settings').click();
	await control('button', 'Color Background styles').click();
	await page.getByRole('option', { name: 'Sea' }).click();
	expect(attributes().backgroundColor).toBe('sea');
	await userEvent.keyboard('{Escape}');
	await control('button', 'Color options').click();
	await control('menuitem', 'Reset all').click();
	expect(attributes().backgroundColor).toBe(undefined);
	await userEvent.keyboard('{Escape}');
	await page.viewport(320, 900);
	await page.getByRole('button', { name: /^Change post status/ }).click();
	await expect.element(page.getByRole('dialog')).toBeInViewport({ ratio: 1 });
	await userEvent.keyboard('{Escape}');

	// The panel of blocks leaves no room for the settings, nor the settings for the panel.
	await control('button', 'Add block').first().click();
	await expect.element(control('button', 'Color options')).not.toBeInTheDocument();
	await control('button', 'Settings').click();
	await expect.element(control('tab', 'Patterns')).not.toBeInTheDocument();
});

it('gives a group a border and a padding, and shows the padding while it is pointed at', async () => {
	const overlay = () => all('.block-editor__spacing-visualizer')[0];
	const look = (element: Element | undefined, name: string) =>
		element && getComputedStyle(element).getPropertyValue(name);
	const element = group('Monday');
	choose(element);
	await write('Border width', '3');
	await expect.poll(() => look(element, 'border-top-width')).toBe('3px');

	const slider = page.getByRole('slider', { name: /padding/i }).first();
	await slider.hover();
	await press(slider, '{End}');
	await expect.poll(() => look(overlay(), 'border-width')).toBe('32px 0px');
	expect(attributes().style.spacing.padding.top).toBe('var:preset|spacing|40');
	await expect.poll(() => edges(overlay()).top).toBe(edges(element).top + 3);
	await hasNoBarriers();
	await control('button', 'Undo').hover();
	await expect.poll(overlay).toBeUndefined();

	await write('Minimum height', '400');
	await expect.poll(() => edges(block('Saturday')).top - edges(element).top).toBeGreaterThan(200);

	await userEvent.click(block('stalls'));
	await userEvent.click(element, { position: { x: 100, y: 16 } });
	await press(control('button', 'Dimensions options'));
	await press(control('menuitem', 'Reset all'));
	await userEvent.keyboard('{Escape}');
	expect(attributes().style).toEqual({ border: expect.objectContaining({ width: '3px' }) });
});

it('undoes one control at a time, also in a field that was just emptied', async () => {
	chooseWith(group('Monday'), {});
	await write('Border width', '12');
	await write('Line height', '2');
	await write('Minimum height', '120');
	await write('Border width', '{Backspace}');
	await undo();
	await expect.element(control('spinbutton', 'Border width')).toHaveValue(12);
	await undo();
	expect(attributes().style).toEqual({ border: { width: '12px' }, typography: { lineHeight: 2 } });
});

it("takes the tint away when the sidebar closes under a spacing's control", async () => {
	const overlays = () => all('.block-editor__spacing-visualizer');
	const areas = registry.dispatch(interfaceStore);
	onTestFinished(() => areas.enableComplementaryArea('core', 'edit-post/document'));
	choose(group('Monday'));
	await press(page.getByRole('slider', { name: /padding/i }).first(), '{End}');
	await expect.poll(overlays).toHaveLength(1);
	areas.disableComplementaryArea('core');
	await expect.poll(overlays).toEqual([]);
});

it('gives several blocks a line height, and leaves each the rest of its style', async () => {
	const styles = [{ color: { text: '#f00' } }, { spacing: { padding: '4px' } }];
	const elements = [block('Monday'), block('Thursday')];
	elements.forEach((element, index) => chooseWith(element, { style: styles[index] }));
	const [first, last] = elements.map(({ dataset }) => dataset.block!);
	await userEvent.click(elements[0]!);
	registry.dispatch(blockEditorStore).multiSelect(first!, last!);
	await expect.element(control('button', 'Advanced')).not.toBeInTheDocument();
	await write('Line height', '3');
	await control('button', 'Color Text styles').click();
	await userEvent.keyboard('{Escape}');
	const selected = registry.select(blockEditorStore).getMultiSelectedBlocks();
	expect(selected.map((one) => one?.attributes.style)).toEqual(
		styles.map((style) => ({ ...style, typography: { lineHeight: 3 } })),
	);
});

it('does not take a font size of its own for the default', async () => {
	chooseWith(block('Saturday'), { style: { typography: { fontSize: '19px' } } });
	await expect.element(control('spinbutton', 'Font size')).toHaveValue(19);
	await press(control('button', 'Use size preset'));
	await press(control('combobox', 'Font size'), '{Home}');
	expect(attributes().style).toBeUndefined();
});

it('keeps the caret where a blank in an anchor has become a dash', async () => {
	choose(group('Monday'));
	await press(control('button', 'Advanced'));
	await press(control('textbox', 'HTML anchor'), 'days{Home}on market ');
	expect(attributes().anchor).toBe('on-market-days');
});

it("sets a group's picture, which outlasts a gradient and arrives when another block is selected", async () => {
	const element = group('Monday');
	const toggle = page.getByRole('button', { name: /Background image:|No background image/ });
	const picture = () => getComputedStyle(element).backgroundImage;
	chooseWith(element, { style: { color: { gradient: 'linear-gradient(red, blue)' } } });
	await expect.poll(picture).toContain('gradient');
	await press(toggle);
	await press(control('menuitem', 'Open Media Library'));
	await press(page.getByRole('button', { name: /Pines/ }));
	await expect.element(toggle).toHaveFocus();
	await press(control('button', 'Color options'));
	await press(control('menuitem', 'Reset all'));
	await userEvent.keyboard('{Escape}');
	await expect.poll(() => element.getAttribute('style')).not.toContain('gradient');
	await expect.poll(picture).toContain('url(');

	const { style } = attributes();
	const answers: ((record: object) => void)[] = [];
	site.routes.unshift([/^POST \/vt\/v2\/media$/, () => new Promise((end) => answers.push(end))]);
	const dataTransfer = new DataTransfer();
	dataTransfer.items.add(new File(['<svg/>'], 'late.svg', { type: 'image/svg+xml' }));
	toggle.element().dispatchEvent(new DragEvent('drop', { dataTransfer, bubbles: true }));
	await expect.poll(() => answers).toHaveLength(1);
	choose(group('Herring'));
	await expect.element(toggle).toHaveAccessibleName(/No background image/);
	chooseWith(element, { style: { ...style, shadow: 'none' } });
	choose(group('Herring'));
	answers[0]!({ id: 30, source_url: '/late.svg', media_type: 'image' });
	await expect.poll(picture).toContain('late.svg');
	expect(attributes().style?.background).toBeUndefined();
	choose(element);
	expect(attributes().style.shadow).toBe('none');
	const backgroundImage = { url: '/a.svg', title: 'Q&amp;A' };
	chooseWith(element, { style: { background: { backgroundImage } } });
	await expect.element(toggle).toHaveAccessibleName(/: Q&A$/);
});

it('stays open over a stored style that a panel makes nothing of', async () => {
	const quiet = vi.spyOn(console, 'error').mockImplementation(() => {});
	onTestFinished(() => quiet.mockRestore());
	chooseWith(group('Herring'), { style: { background: { backgroundPosition: null } } });
	await expect.element(control('spinbutton', 'Left')).toHaveValue(50);
	chooseWith(group('Monday'), { style: { background: { backgroundPosition: { x: 1 } } } });
	await expect.element(control('switch', 'Allow to wrap to multiple lines')).toBeVisible();
	await expect.element(control('spinbutton', 'Line height')).toBeVisible();
});
