import { store as blockEditorStore } from '@veltrane/block-editor';
import { store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { createRoot } from 'react-dom/client';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Locator, page, userEvent } from 'vitest/browser';
import { RestSite } from '../host/site/rest/site';
import { findBarriers } from '../testing/accessibility';
import { GridItemTools } from './grid-item-tools';
import { Workspace } from './workspace';

new RestSite().connect();
const root = createRoot(document.body.appendChild(document.createElement('div')));
let registry: Registry;

function Stores() {
	registry = useRegistry();
	return null;
}

const control = (role: string, name: string) => page.getByRole(role, { name, exact: true });
const attributes = () => registry.select(blockEditorStore).getSelectedBlock()!.attributes;
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];

/** The element of the block with this text, or that of its container. */
const block = (text: string) =>
	all('[data-block]').findLast((element) => element.textContent.includes(text))!;
const group = (text: string) => block(text).parentElement!.closest<HTMLElement>('[data-block]')!;

function edges(element: Element | undefined) {
	const { left = NaN, top = NaN, right = NaN, bottom = NaN } = element?.getBoundingClientRect() ?? {};
	const round = Math.round;
	return { left: round(left), top: round(top), right: round(right), bottom: round(bottom) };
}

const choose = (element: HTMLElement) =>
	registry.dispatch(blockEditorStore).selectBlock(element.dataset.block!);

/** By the keyboard alone. */
async function press(target: Locator, keys = '{Enter}'): Promise<void> {
	await expect.element(target).toBeInTheDocument();
	target.element().focus();
	await userEvent.keyboard(keys);
}

const write = (name: string, text: string) =>
	press(control('spinbutton', name), `{Control>}a{/Control}${text}`);

/** The toolbar's other buttons are the phone's. */
const hasNoBarriers = async () => expect(await findBarriers('.shell__tools')).toEqual([]);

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
		await expect.element(control('button', 'Advanced')).toBeVisible();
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

it('spreads a row from its toolbar, and turns it into a stack', async () => {
	choose(group('Monday'));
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
	await write('Minimum column width', '6');
	await control('combobox', 'Select unit').first().selectOptions('px');
	expect(attributes().layout.minimumColumnWidth).toBe('96px');
	await expect.poll(() => cells().length).toBe(5);

	await press(control('radio', 'Auto'), '{ArrowRight}');
	await press(control('slider', 'Columns'), '{ArrowRight}');
	await expect.poll(() => cells().length).toBe(8);
	await expect.poll(() => edges(cells()[4])).toEqual(edges(block('Apples')));
	await hasNoBarriers();
	await press(control('radio', 'Manual'), '{ArrowLeft}');
	expect(attributes().layout).toMatchObject({ columnCount: null, minimumColumnWidth: '96px' });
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
});
