import { createContext, Fragment, useContext, useEffect, useState } from 'react';
import type { ReactNode } from 'react';
import { expect, it } from 'vitest';

import { draw as drawAll, page } from '../../testing';
import { createSlotFill, Fill, Provider as SlotFillProvider, Slot } from './index';

const draw = (content: ReactNode) => drawAll(<SlotFillProvider>{content}</SlotFillProvider>);

const fill = (text: string, name = 'x', key = text) => (
	<Fill key={key} name={name}>
		{text}
	</Fill>
);

it.each([
	[
		'fills before and after their slot, in order',
		[fill('a'), <Slot key="s" name="x" />, fill('b')],
		'ab',
	],
	['a fill of another name nowhere', [fill('a', 'y'), <Slot key="s" name="x" />], ''],
	[
		'a function with the slot’s properties',
		[
			<Fill key="a" name="x">
				{({ text }) => text as string}
			</Fill>,
			<Slot key="s" name="x" fillProps={{ text: 'given' }} bubblesVirtually />,
		],
		'given',
	],
	[
		'the last of two slots alone',
		[<Slot key="s" name="x" />, '|', <Slot key="t" name="x" />, fill('a')],
		'|a',
	],
])('shows %s', async (_case, content, expected) => {
	await draw(content);
	expect(page.textContent).toBe(expected);
});

it('keeps the order of registration as fills come, go, change and move', async () => {
	const slots = (
		<Fragment key="slots">
			<Slot name="x" />|<Slot name="y" />
		</Fragment>
	);
	const steps: Array<[ReactNode, string]> = [
		[[fill('a'), fill('b')], 'ab|'],
		[[fill('b')], 'b|'],
		[[fill('a'), fill('b')], 'ba|'],
		[[fill('changed', 'x', 'a'), fill('b')], 'bchanged|'],
		[[fill('a', 'y'), fill('b')], 'b|a'],
		[[fill('a'), fill('b')], 'ba|'],
		[[fill('b')], 'b|'],
	];
	for (const [fills, expected] of steps) {
		await draw([fills, slots]);
		expect(page.textContent).toBe(expected);
	}
});

it('leaves a slot empty whose name another one took, until it registers anew', async () => {
	const content = (hasSecond: boolean, firstName: string) => [
		fill('a'),
		<Slot key="first" name={firstName} />,
		'|',
		hasSecond && <Slot key="second" name="x" />,
	];
	await draw(content(false, 'x'));
	expect(page.textContent).toBe('a|');
	await draw(content(true, 'x'));
	expect(page.textContent).toBe('|a');
	await draw(content(false, 'x'));
	expect(page.textContent).toBe('|');
	await draw(content(false, 'y'));
	await draw(content(false, 'x'));
	expect(page.textContent).toBe('a|');
});

it('hands a function child one list a fill, without empty ones', async () => {
	let lists: ReactNode[][] = [];
	const slot = (
		<Slot key="slot" name="x">
			{(fills) => {
				lists = fills;
				return <b>{fills}</b>;
			}}
		</Slot>
	);
	await draw([
		<Fill key="1" name="x">
			{null}
		</Fill>,
		<Fill key="2" name="x">
			{[false, []]}
		</Fill>,
		<Fill key="3" name="x">
			{[<i key="i">1</i>, [<i key="i">2</i>]]}
		</Fill>,
		fill('a'),
		slot,
	]);
	expect(lists.map((list) => list.length)).toEqual([2, 1]);
	expect(page.innerHTML).toBe('<b><i>1</i><i>2</i>a</b>');
	await drawAll(slot);
	expect(lists).toEqual([]);
});

it('gives contents the contexts of the slot, and keeps their state when another fill goes', async () => {
	const Place = createContext('none');
	let mounted = 0;
	function Content() {
		const [text] = useState(() => `state ${++mounted}`);
		return `${text} in ${useContext(Place)}`;
	}
	const content = (others: ReactNode) => [
		<Place key="fills" value="fill">
			{others}
			<Fill key="own" name="x">
				<Content />
			</Fill>
		</Place>,
		<Place key="slot" value="slot">
			<Slot name="x" />
		</Place>,
	];
	await draw(
		content(
			<Fill name="x">
				<Content />
			</Fill>,
		),
	);
	expect(page.textContent).toBe('state 1 in slotstate 2 in slot');
	await draw(content(null));
	expect(page.textContent).toBe('state 2 in slot');
});

it('draws nothing but the slot when a fill changes its content', async () => {
	const drawn: string[] = [];
	const Neighbour = () => {
		drawn.push('neighbour');
		return null;
	};
	let change: (text: string) => void = () => {};
	function Changing() {
		const [text, setText] = useState('before');
		useEffect(() => {
			change = setText;
		}, []);
		return <Fill name="x">{text}</Fill>;
	}
	const Pair = createSlotFill('x');
	await draw([
		<Changing key="fill" />,
		<Pair.Slot key="slot">
			{(fills) => {
				drawn.push('slot');
				return fills;
			}}
		</Pair.Slot>,
		<Neighbour key="neighbour" />,
	]);
	drawn.length = 0;
	change('after');
	await expect.poll(() => page.textContent).toBe('after');
	expect(drawn).toEqual(['slot']);
	expect([Pair.Slot.displayName, Pair.Fill.displayName]).toEqual(['xSlot', 'xFill']);
});

it('shows fills that were there before it in its first drawing', async () => {
	const drawn: number[] = [];
	const late = (
		<Slot key="late" name="x">
			{(fills) => {
				drawn.push(fills.length);
				return fills;
			}}
		</Slot>
	);
	await draw([fill('a'), fill('b')]);
	await draw([fill('a'), fill('b'), late]);
	expect(page.textContent).toBe('ab');
	expect(drawn).toEqual([2]);
});
