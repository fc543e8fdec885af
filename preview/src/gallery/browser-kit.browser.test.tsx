import { KitProvider, Modal, Popover, ResizableBox } from '@veltrane/components/browser';
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import BrowserKit from '../pages/browser-kit';
import { findBarriers } from '../testing/accessibility';

let root: ReturnType<typeof createRoot>;
const button = (name: string) => page.getByRole('button', { name, exact: true });
const number = (name: string) => page.getByRole('spinbutton', { name, exact: true });

async function press(control: ReturnType<typeof button>, keys: string): Promise<void> {
	await expect.element(control).toBeInTheDocument();
	control.element().focus();
	await userEvent.keyboard(keys);
}

beforeEach(async () => {
	root = createRoot(document.body.appendChild(document.createElement('main')));
	root.render(<BrowserKit />);
	await button('Open').findElement();
});
afterEach(() => {
	root.unmount();
	document.querySelector('main')?.remove();
});

it('opens menus and dialogs by keys, without barriers, and gives the focus back', async () => {
	expect(await findBarriers()).toEqual([]);
	await press(button('More'), '{ArrowDown}');
	await expect.element(page.getByRole('menuitemradio', { name: 'Visual' })).toHaveFocus();
	await userEvent.keyboard('{ArrowUp}');
	await expect.element(page.getByRole('menuitemradio', { name: /Code/ })).toHaveFocus();
	expect(await findBarriers()).toEqual([]);
	await userEvent.keyboard('{Escape}');
	await expect.element(button('More')).toHaveFocus();

	await press(button('Delete'), '{Enter}');
	await expect.element(page.getByRole('alertdialog', { name: 'Delete this page?' })).toBeVisible();
	expect(await findBarriers()).toEqual([]);
	await userEvent.keyboard('{Escape}');
	await expect.element(button('Delete')).toHaveFocus();
});

it('leaves the keyboard alone when the mouse opens a menu, until an arrow key leads into it', async () => {
	const menu = page.getByRole('menu', { name: 'More' });
	for (const isOpen of [true, false, true]) {
		await button('More').click();
		await expect.poll(() => menu.query() !== null).toBe(isOpen);
	}
	expect(menu.element().contains(document.activeElement)).toBe(false);
	await userEvent.keyboard('{ArrowDown}');
	await expect.element(page.getByRole('menuitemradio', { name: 'Visual' })).toHaveFocus();
	await userEvent.keyboard('{Escape}');
	await expect.element(menu).not.toBeInTheDocument();
});

it('opens a popover also by a double click on a button that would close it again', async () => {
	function Toggle() {
		const [anchor, setAnchor] = useState<Element | null>(null);
		return (
			<KitProvider>
				<button onClick={({ target }) => setAnchor(anchor ? null : (target as Element))}>
					Tides
				</button>
				<Popover anchor={anchor}>High at noon</Popover>
			</KitProvider>
		);
	}
	root.render(<Toggle />);
	await button('Tides').dblClick();
	await expect.element(page.getByRole('dialog')).toBeVisible();
});

it('shows switches and colours also where the system forces its own colours', async () => {
	const protocol = cdp() as { send(method: string, options: object): Promise<void> };
	const force = (value: string) =>
		protocol.send('Emulation.setEmulatedMedia', { features: [{ name: 'forced-colors', value }] });
	onTestFinished(() => force(''));
	await force('active');
	const colorOf = (element: Element) => getComputedStyle(element).backgroundColor;
	const [first, second] = document.querySelectorAll('.components-swatch');
	const toggle = page.getByRole('switch', { name: 'Sticky' }).element();
	expect(new Set([first!, second!, toggle, document.body].map(colorOf)).size).toBe(4);
});

it.each([Modal, Popover])(
	'gives the page back in the moment in which an answer takes an overlay away (%#)',
	async (Overlay) => {
		let close = () => {};
		function Opener() {
			const [anchor, setAnchor] = useState<Element | null>(null);
			close = () => setAnchor(null);
			return (
				<KitProvider>
					<button onClick={({ currentTarget }) => setAnchor(currentTarget)}>Send</button>
					{anchor && <Overlay anchor={anchor} contentLabel="Sending" onRequestClose={close} />}
				</KitProvider>
			);
		}
		root.render(<Opener />);
		await press(button('Send'), '{Enter}');
		await expect.element(page.getByRole('dialog')).toHaveFocus();
		const inertWhenGone = new Promise((resolve) => {
			const watcher = new MutationObserver(() => {
				if (document.querySelector('[role=dialog]')) return;
				watcher.disconnect();
				resolve(document.querySelectorAll('[inert]').length);
			});
			watcher.observe(document.body, { childList: true });
		});
		close();
		expect(await inertWhenGone).toBe(0);
		await expect.element(button('Send')).toHaveFocus();
	},
);

it('lets numbers be typed through their limits, and keeps the unit of an emptied length', async () => {
	await press(number('Posts'), '{Control>}a{/Control}25');
	await expect.element(page.getByRole('slider', { name: 'Posts' })).toHaveValue('25');
	await userEvent.keyboard('0{Tab}');
	await expect.element(number('Posts')).toHaveValue(50);

	await press(number('Height'), '{Control>}a{/Control}{Backspace}1.5{Tab}');
	await expect.element(number('Height')).toHaveValue(1.5);
	expect((document.activeElement as HTMLSelectElement).value).toBe('rem');

	await press(button('Drag to resize'), '{ArrowRight>9/}');
	expect(button('Drag to resize').element().parentElement!.offsetWidth).toBe(240);
});

it('ends a drag that the browser takes over, at the size that it began with', async () => {
	const stop = vi.fn();
	root.render(
		<ResizableBox
			size={{ width: 100, height: 50 }}
			enable={{ right: true }}
			getHandleLabel={() => 'Edge'}
			onResizeStop={stop}
		/>,
	);
	const edge = await button('Edge').findElement();
	edge.addEventListener('pointerup', (event) => {
		event.stopPropagation();
		edge.dispatchEvent(new PointerEvent('pointercancel', { bubbles: true }));
	});
	await button('Edge').click();
	expect(stop.mock.calls).toEqual([['right', edge.parentElement, { width: 0, height: 0 }]]);
});

it('makes tokens of suggestions, commas and what is left behind, each once', async () => {
	await press(
		page.getByRole('combobox', { name: 'Tags' }),
		'light{ArrowDown}{Enter}sea, gull,x,{Backspace}tide{Tab}',
	);
	const tokens = () =>
		[...document.querySelectorAll('.components-form-token-field__token')].map(
			(token) => token.textContent,
		);
	await expect.poll(tokens).toEqual(['sea', 'lighthouse', 'gull', 'tide']);

	// The Enter with which Safari ends a composition
	const tags = page.getByRole('combobox', { name: 'Tags' });
	await tags.fill('海');
	const enter = { key: 'Enter', keyCode: 229, bubbles: true, cancelable: true };
	expect(tags.element().dispatchEvent(new KeyboardEvent('keydown', enter))).toBe(true);
});

it('adds, fills and resets the tools of a panel', async () => {
	await button('Styles options').click();
	await page.getByRole('menuitemcheckbox', { name: 'Padding' }).click();
	await userEvent.keyboard('{Escape}');
	await number('All sides').fill('8');
	await button('Unlink sides').first().click();
	await expect.element(number('Left side')).toHaveValue(8);

	await button('Unlink sides').click();
	await number('Top border').fill('5');
	await button('Link sides').last().click();
	await expect.element(number('Border width')).toHaveAttribute('placeholder', 'Mixed');

	await button('Styles options').click();
	await page.getByRole('menuitem', { name: 'Reset all' }).click();
	await expect.poll(() => document.querySelectorAll('.components-tools-panel-item').length).toBe(1);
});
