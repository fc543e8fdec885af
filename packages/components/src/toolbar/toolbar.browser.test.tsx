/*
 * Draws groups, buttons, menus and toolbars in a browser and checks what the document then holds.
 * The helpers `buttons` and `names` search the whole document afresh at each call, so a test can
 * poll them while a sheet opens or closes. Entries come from `control`, which gives each one its
 * own spy as click handler. Much of what is checked is precedence: which of several sources of a
 * name, handler or state reaches the button.
 */
import { addAction, removeAction } from '@veltrane/hooks';
import { alignCenter, alignLeft, alignRight, formatBold } from '@veltrane/icons';
import { createRef } from 'react';
import { Text } from 'react-native';
import type { View } from 'react-native';
import { expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, page } from '../testing';
import {
	Toolbar,
	ToolbarButton,
	ToolbarContext,
	ToolbarDropdownMenu,
	ToolbarGroup,
	ToolbarItem,
} from './index';

const buttons = () => [...document.querySelectorAll('[role=button]')];
const names = () =>
	buttons().map((button) => button.getAttribute('aria-label') ?? button.textContent);
const control = (title: string, props = {}) => ({
	title,
	icon: alignLeft,
	onClick: vi.fn(),
	...props,
});

it('draws a flat list and a list of groups, with a line between groups', async () => {
	await draw(<ToolbarGroup controls={[control('a'), control('b'), control('c')]} />);
	expect(names()).toEqual(['a', 'b', 'c']);
	const group = () => page.querySelector('[role=button]')!.parentElement;
	// The parent of the first button is the group itself, because the first button never gets a
	// divider. The group has a left border of its own, so without the comparison each button
	// directly inside it would count as divided.
	const dividers = () =>
		buttons().map(
			({ parentElement }) =>
				parentElement !== group() && getComputedStyle(parentElement!).borderLeftWidth !== '0px',
		);
	expect(dividers()).toEqual([false, false, false]);
	await draw(
		<ToolbarGroup
			controls={[
				[control('a'), control('b')],
				[control('c'), control('d')],
			]}
		>
			<ToolbarButton title="child" />
		</ToolbarGroup>,
	);
	expect(names()).toEqual(['a', 'b', 'c', 'd', 'child']);
	// Only "c" is the first entry of a later group. The child comes after the groups and gets no
	// line.
	expect(dividers()).toEqual([false, false, true, false, false]);
});

it('draws nothing without controls and children, collapsed or not', async () => {
	await draw([
		<ToolbarGroup key="a" />,
		<ToolbarGroup key="b" isCollapsed controls={[]} title="x" />,
	]);
	expect(page.innerHTML).toBe('');
});

it('lets an entry’s own fields win over its extra properties and its state', async () => {
	const onClick = vi.fn();
	await draw([
		<ToolbarButton
			key="a"
			title="Bold"
			icon={formatBold}
			isActive
			subscript="1"
			extraProps={{ label: 'Extra', onClick: vi.fn() }}
			label="Own"
			onClick={onClick}
		/>,
		<ToolbarButton key="b" title="Off" isDisabled onClick={onClick} />,
		<ToolbarButton key="c" title="Idle" />,
	]);
	// The first button has three candidates for its name: the title gives way to the label in
	// `extraProps`, and that to the button's own `label`.
	expect(names()).toEqual(['Own', 'Off', 'Idle']);
	await userEvent.click(browser.getByLabelText('Own'));
	await userEvent.click(browser.getByLabelText('Idle'));
	// The click is forced because an ordinary one waits until the button is enabled.
	await userEvent.click(browser.getByLabelText('Off'), { force: true });
	expect(onClick).toHaveBeenCalledOnce();
	expect(buttons()[0]!.getAttribute('aria-pressed')).toBe('true');
	// Titles become accessible names and not text, which leaves the subscript as the only text.
	expect(page.textContent).toBe('1');
});

it('collapses into a menu of the same entries, which closes when one is picked', async () => {
	const right = control('Right', { icon: alignRight, isDisabled: true });
	await draw(
		<ToolbarGroup
			isCollapsed
			title="Align"
			label="Align text"
			icon={alignCenter}
			controls={[[control('Left')], [control('Center', { isActive: true }), right]]}
		>
			<Text>never shown</Text>
		</ToolbarGroup>,
	);
	// The group spreads its remaining properties after `label={title}`, so the explicit label
	// replaces the title.
	expect(names()).toEqual(['Align text']);
	// A menu renders children only if they are a function, so the `Text` is dropped.
	expect(page.textContent).toBe('');
	await userEvent.click(browser.getByLabelText('Align text'));
	await expect.poll(names).toEqual(['Align text', 'Left', 'Center', 'Right']);
	expect(document.body.textContent).toContain('Align text');
	// A menu entry takes just the title, icon, active state and click handler of a control. Its
	// `isDisabled` therefore has no effect here, and the click arrives.
	await userEvent.click(browser.getByText('Right'));
	await expect.poll(names).toEqual(['Align text']);
	// One call with an empty list of arguments: a menu runs the handler without an event.
	expect(right.onClick.mock.calls).toEqual([[]]);
});

it('hands a menu’s function child the way to close it', async () => {
	// There are no controls, but a function as child is enough for the menu to be drawn.
	await draw(
		<ToolbarDropdownMenu label="Menu" toggleProps={{ testID: 'toggle' }}>
			{({ onToggle }) => <Text onPress={onToggle}>Own content</Text>}
		</ToolbarDropdownMenu>,
	);
	await userEvent.click(browser.getByTestId('toggle'));
	await userEvent.click(browser.getByText('Own content'));
	await expect.poll(() => document.body.textContent).not.toContain('Own content');
});

it('names a toolbar, and takes one without a name for a group', async () => {
	const reports = vi.fn();
	addAction('deprecated', 'test/toolbar', reports);
	const ref = createRef<View>();
	await draw(
		<Toolbar label="Blocks" ref={ref}>
			<ToolbarButton title="a" />
		</Toolbar>,
	);
	expect((ref.current as unknown as Element).getAttribute('aria-label')).toBe('Blocks');
	expect(reports).not.toHaveBeenCalled();
	await draw([
		<Toolbar key="a" controls={[control('a')]} />,
		<Toolbar key="b" controls={[control('b')]} />,
	]);
	expect(names()).toEqual(['a', 'b']);
	// Both toolbars lack a label and send the same message, which is reported once.
	expect(reports).toHaveBeenCalledOnce();
	removeAction('deprecated', 'test/toolbar');
});

it('gives items to functions alone, also where a toolbar moves the focus', async () => {
	// An empty object will do as the context's value, since the components only compare it with
	// undefined.
	await draw([
		<ToolbarItem key="a">
			<Text>lost</Text>
		</ToolbarItem>,
		<ToolbarContext key="b" value={{}}>
			<ToolbarButton title="In a toolbar" isActive />
			<ToolbarDropdownMenu label="Menu" controls={[control('a')]} />
		</ToolbarContext>,
	]);
	expect(page.textContent).toBe('');
	expect(names()).toEqual(['In a toolbar', 'Menu']);
});
