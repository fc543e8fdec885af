import { type Block, parse, serialize } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { SlotFillProvider } from '@veltrane/components';
import { addFilter } from '@veltrane/hooks';
import { compose } from '@veltrane/preview/testing/keyboard';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { registerFormatType } from '@veltrane/rich-text';
import { type ComponentType, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { beforeAll, expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { BlockEditorProvider, BlockList, InnerBlocks, RichText } from '../index';
import type { ReplaceBlock } from '../rich-text/types';

interface EditProps {
	name: string;
	attributes: Block['attributes'];
	clientId: string;
	setAttributes: (attributes: Block['attributes']) => void;
	mergeBlocks?: (forward: boolean) => void;
	onReplace?: ReplaceBlock;
}

const text = (tagName: string): ComponentType<EditProps> =>
	function TextEdit({ name, attributes, clientId, setAttributes, mergeBlocks, onReplace }) {
		return (
			<RichText
				identifier="content"
				tagName={tagName}
				value={attributes.content}
				onChange={(content: string) => setAttributes({ content })}
				onSplit={(content, keepsIdentity) => {
					const [block] = parse('<!-- vt:paragraph --><p></p><!-- /vt:paragraph -->');
					return keepsIdentity
						? { ...block!, name, clientId, attributes: { ...attributes, content } }
						: { ...block!, attributes: { ...block!.attributes, content } };
				}}
				onReplace={onReplace}
				onMerge={mergeBlocks}
			/>
		);
	};

const edits: Record<string, ComponentType<EditProps>> = {
	'core/paragraph': text('p'),
	'core/heading': text('h2'),
	'core/group': () => <InnerBlocks />,
};

beforeAll(() => {
	registerFormatType('core/bold', {
		title: 'Bold',
		tagName: 'strong',
		className: null,
		edit: () => null,
	});
	addFilter('blocks.registerBlockType', 'test/edit', (settings: object, name: string) => ({
		...settings,
		...(edits[name] && { edit: edits[name] }),
	}));
	registerTestBlocks();
});

interface Post {
	blocks: Block[];
	steps: string[];
}

/** Renders an editable post. A parent component keeps the blocks, and records each change that it receives. */
async function open(html: string): Promise<Post> {
	const post: Post = { blocks: parse(html), steps: [] };
	function Owner() {
		const [value, setValue] = useState(post.blocks);
		const take = (kind: string) => (blocks: Block[]) => {
			post.blocks = blocks;
			post.steps.push(kind);
			setValue(blocks);
		};
		return (
			<GestureHandlerRootView style={{ flex: 1 }}>
				<SlotFillProvider>
					<BlockEditorProvider
						value={value}
						onChange={take('step')}
						onInput={take('input')}
						settings={{}}
					>
						<BlockList />
					</BlockEditorProvider>
				</SlotFillProvider>
			</GestureHandlerRootView>
		);
	}
	const page = document.createElement('div');
	page.style.cssText = 'position:fixed;inset:0;display:flex';
	document.body.append(page);
	const root = createRoot(page);
	root.render(<Owner />);
	onTestFinished(() => {
		root.unmount();
		page.remove();
	});
	await expect.poll(() => page.textContent).toContain('One');
	return post;
}

const write = (...contents: string[]): string =>
	contents
		.map((content) => `<!-- vt:paragraph -->\n<p>${content}</p>\n<!-- /vt:paragraph -->`)
		.join('\n\n');

test.each<[string, string[], string, string, string[]]>([
	['a word', ['One'], 'One', ' more', ['One more']],
	['Enter in the middle', ['One', 'Two'], 'On', '{Enter}x', ['On', 'xe', 'Two']],
	['Enter at the end', ['One', 'Two'], 'One', '{Enter}x', ['One', 'x', 'Two']],
	['Backspace at the start', ['One', 'Two'], 'T', '{Backspace}{Backspace}x', ['Onexwo']],
	['Delete at the end', ['One', 'Two'], 'One', '{Delete}x', ['OnexTwo']],
	['an emptied block', ['One', 'T'], 'T', '{Backspace}{Backspace}x', ['Onex']],
	[
		'a whole text deleted',
		['One', 'Two'],
		'One',
		'{Shift>}{Home}{/Shift}{Backspace}xy',
		['xy', 'Two'],
	],
	['signs of HTML', ['One'], 'One', '<b>&amp;', ['One&lt;b&gt;&amp;amp;']],
])('%s', async (_name, before, tapped, keys, after) => {
	const post = await open(write(...before));
	await tapAfter(tapped);
	await userEvent.keyboard(keys);
	await expect.poll(() => serialize(post.blocks)).toBe(write(...after));
});

test('composed characters', async () => {
	const post = await open(write('One', 'Two'));
	await tapAfter('One');
	await compose('に', 'にほ', '日本');
	await userEvent.keyboard('{Enter}x');
	await expect.poll(() => serialize(post.blocks)).toBe(write('One日本', 'x', 'Two'));
});
