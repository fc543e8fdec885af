import { type Block, createBlock, registerBlockType } from '@veltrane/blocks';
import { SlotFillProvider } from '@veltrane/components';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { createRoot } from 'react-dom/client';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { expect, onTestFinished, test } from 'vitest';
import { BlockEditorProvider, BlockList } from '../..';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';

test('the store has the sheet of what a block says of its elements, as long as it does', async () => {
	let registry: Registry;
	registerBlockType('test/box', {
		title: 'Box',
		category: 'text',
		supports: { color: { link: true } },
		edit: function Edit() {
			registry = useRegistry();
			return null;
		},
	});
	const page = document.body.appendChild(document.createElement('div'));
	page.style.cssText = 'position:fixed;inset:0;display:flex';
	const root = createRoot(page);
	onTestFinished(() => {
		root.unmount();
		page.remove();
	});
	const plain = createBlock('test/box', { style: { color: { text: 'red' } } });
	const show = (block: Block) =>
		root.render(
			<GestureHandlerRootView style={{ flex: 1 }}>
				<SlotFillProvider>
					<BlockEditorProvider value={[plain, block]} onChange={() => {}} settings={{}}>
						<BlockList />
					</BlockEditorProvider>
				</SlotFillProvider>
			</GestureHandlerRootView>,
		);
	const getSheets = () =>
		unlock<Selectors>(registry.select(store))
			.getStyleOverrides()
			.map(([, { clientId, css }]) => [clientId, css]);

	const link = { color: { text: 'blue' }, ':hover': { color: { text: 'green' } } };
	const block = createBlock('test/box', { style: { elements: { link } } });
	show(block);
	await expect.poll(() => registry).toBeDefined();
	await expect
		.poll(getSheets)
		.toEqual([[block.clientId, expect.stringMatching(/ a:where.*color: blue.*:hover.*green/s)]]);
	show({ ...block, attributes: {} });
	await expect.poll(getSheets).toEqual([]);
});
