import { SlotFillProvider } from '@veltrane/components';
import { installHost } from '@veltrane/host';
import { blockDefault } from '@veltrane/icons';
import { type ReactNode, act, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { Text, View } from 'react-native';
import { expect, onTestFinished, test, vi } from 'vitest';
import {
	BlockEditContextProvider,
	mayDisplayControlsKey,
	mayDisplayParentControlsKey,
} from '../../edit-context/context';
import { BlockControls, BlockFormatControls, BlockIcon } from '.';

async function draw(content: ReactNode): Promise<HTMLElement> {
	const page = document.body.appendChild(document.createElement('div'));
	const root = createRoot(page);
	onTestFinished(() => {
		root.unmount();
		page.remove();
	});
	Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
	await act(async () => root.render(content));
	Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
	return page;
}

const groups = ['default', 'block', 'inline', 'other', 'parent'] as const;

test('a block puts its controls where they belong, while it may show any', async () => {
	const Block = ({ name, ...context }: { name: string } & object) => (
		<BlockEditContextProvider value={{ name, isSelected: true, ...context }}>
			<BlockControls controls={[{ children: <Text>{`${name} button,`}</Text> }]}>
				<Text>{`${name} default,`}</Text>
			</BlockControls>
			<BlockFormatControls>
				<Text>{`${name} inline,`}</Text>
			</BlockFormatControls>
			<BlockFormatControls group="other">
				<Text>{`${name} other,`}</Text>
			</BlockFormatControls>
			<BlockControls group="block" __experimentalShareWithChildBlocks>
				<Text>{`${name} shared,`}</Text>
			</BlockControls>
		</BlockEditContextProvider>
	);
	const page = await draw(
		<SlotFillProvider>
			<Block name="selected" {...{ [mayDisplayControlsKey]: true }} />
			<Block name="container" {...{ [mayDisplayParentControlsKey]: true }} />
			<Block name="neighbour" />
			{groups.map((group) => (
				<View key={group} testID={group}>
					<BlockControls.Slot group={group} />
				</View>
			))}
		</SlotFillProvider>,
	);
	const read = (group: string) => page.querySelector(`[data-testid=${group}]`)!.textContent;
	expect(groups.map(read)).toEqual([
		'selected button,selected default,',
		'selected shared,',
		'selected inline,',
		'selected other,',
		'container shared,',
	]);
});

test('a control that fails takes neither the others away, nor those of the next block', async () => {
	vi.spyOn(console, 'error').mockImplementation(() => {});
	onTestFinished(() => void vi.restoreAllMocks());
	const logException = vi.fn();
	installHost({ logException });
	const Control = ({ name }: { name: string }) => {
		if (name === 'odd') throw new Error(name);
		return <Text>{name}</Text>;
	};
	const Block = ({ name }: { name: string }) => (
		<BlockEditContextProvider
			value={{ name, clientId: name, isSelected: true, [mayDisplayControlsKey]: true }}
		>
			<BlockControls>
				<Control name={name} />
			</BlockControls>
			<BlockControls>
				<Text>, all</Text>
			</BlockControls>
		</BlockEditContextProvider>
	);
	let select: (name: string) => void;
	function Editor() {
		const [name, setName] = useState('odd');
		select = setName;
		return (
			<SlotFillProvider>
				<Block name={name} />
				<BlockControls.Slot />
			</SlotFillProvider>
		);
	}
	const page = await draw(<Editor />);
	expect(page.textContent).toBe(', all');
	expect(logException).toHaveBeenCalledOnce();
	select!('next');
	await expect.poll(() => page.textContent).toBe('next, all');
});

const colors = { foreground: 'rgb(1, 2, 3)', background: 'rgb(4, 5, 6)' };

test.each([
	['its own colours', { src: blockDefault, ...colors }, true, colors.foreground, colors.background],
	['no colours unless asked', { src: blockDefault, ...colors }, false, '#2e4453', undefined],
	['the usual icon', { src: 'block-default', ...colors }, true, '#2e4453', undefined],
])('an icon has %s', async (_case, icon, showColors, fill, background) => {
	const page = await draw(<BlockIcon icon={icon} showColors={showColors} />);
	const drawing = page.querySelector('svg')!;
	expect(drawing.querySelector('path')).not.toBeNull();
	expect(drawing.getAttribute('fill')).toBe(fill);
	expect(getComputedStyle(drawing.parentElement!).backgroundColor).toBe(
		background ?? 'rgba(0, 0, 0, 0)',
	);
});
