import { parse, serialize } from '@veltrane/blocks';
import type { Block } from '@veltrane/blocks';
import { registerTestBlocks, unregisterAllBlocks } from '@veltrane/blocks/testing';
import { createRegistry, createStore } from '@veltrane/data';
import { RegistryProvider } from '@veltrane/data/react';
import { applyFilters } from '@veltrane/hooks';
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw } from '../testing';
import { HTMLTextInput } from './html-text-input';

const HTML = '<!-- vt:test -->\n<p>one</p>\n<!-- /vt:test -->';

interface Edits {
	title?: string;
	content?: string;
}

const resetEditorBlocks = vi.fn((blocks: Block[]) => ({
	type: 'EDIT',
	content: serialize(blocks),
}));

/** The part of the edited post's store that the fields use. */
const editor = createStore('core/editor', {
	reducer: (
		state: Edits = { title: 'Title', content: HTML },
		{ type, ...edits }: { type: string },
	) => (type === 'EDIT' ? { ...state, ...edits } : state),
	selectors: {
		getEditedPostAttribute: (state: Edits, name: keyof Edits) => state[name],
		getEditedPostContent: (state: Edits) => state.content,
		getEditorBlocks: (state: Edits) => parse(state.content ?? ''),
	},
	actions: { editPost: (edits: Edits) => ({ type: 'EDIT', ...edits }), resetEditorBlocks },
});

let registry: ReturnType<typeof createRegistry>;
const show = (isShown = true) =>
	draw(<RegistryProvider value={registry}>{isShown && <HTMLTextInput />}</RegistryProvider>);
const content = () => browser.getByLabelText('html-view-content');
const text = () => (content().element() as HTMLTextAreaElement).value;
const getHostHTML = () => applyFilters('native.persist-html', 'from the blocks');

beforeAll(registerTestBlocks);
afterAll(unregisterAllBlocks);

beforeEach(async () => {
	registry = createRegistry([editor]);
	resetEditorBlocks.mockClear();
	await show();
});

it('hands over what is typed at once, and makes blocks of it when the field is left', async () => {
	await userEvent.click(content());
	await userEvent.keyboard('{Control>}{End}{/Control}\nnew');
	expect(getHostHTML()).toBe(`${HTML}\nnew`);
	expect(registry.select(editor).getEditedPostContent()).toBe(`${HTML}\nnew`);
	// A change that doesn't come from the field must not replace the text while the user types.
	registry.dispatch(editor).editPost({ content: 'from elsewhere' });
	expect(text()).toBe(`${HTML}\nnew`);
	expect(resetEditorBlocks).not.toHaveBeenCalled();

	await userEvent.click(browser.getByLabelText('html-view-title'));
	expect(resetEditorBlocks).toHaveBeenCalledOnce();
	await expect.poll(text).toBe(serialize(parse(`${HTML}\nnew`)));
});

it('makes blocks of what was typed last when it goes', async () => {
	await userEvent.fill(content(), 'typed last');
	await show(false);
	expect(resetEditorBlocks).toHaveBeenCalledOnce();
	expect(registry.select(editor).getEditedPostContent()).toContain('typed last');
	expect(getHostHTML()).toBe('from the blocks');
});

it('leaves the blocks alone when nothing was typed', async () => {
	await userEvent.click(content());
	await userEvent.click(browser.getByLabelText('html-view-title'));
	await userEvent.keyboard('!');
	expect(registry.select(editor).getEditedPostAttribute('title')).toContain('!');
	await show(false);
	expect(resetEditorBlocks).not.toHaveBeenCalled();
});
