/*
 * Tests the hooks that views use to find, show and edit a record, together with the undo history
 * behind them. Each test starts with a new registry in which the entity `post` is defined and post
 * 1 is open, and draws its view into a detached container. Edits go through the hooks or directly
 * through `dispatch`, and the tests then read the container's text or the hook's last return
 * value. `act` surrounds edits made while a view is mounted, so that React has rendered before the
 * result is read.
 */
import { type Block, createBlock } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { type Registry, createRegistry, defaultRegistry } from '@veltrane/data';
import { RegistryProvider, useSelect } from '@veltrane/data/react';
import { act } from 'react';
import { type Root, createRoot } from 'react-dom/client';
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import type { Args } from '../actions/thunk';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import { EntityProvider, useEntityBlockEditor, useEntityId, useEntityProp } from './index';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

let registry: Registry;
let container: HTMLElement;
let root: Root;
let dispatch: Args['dispatch'];

beforeAll(() => {
	registerTestBlocks();
});

/**
 * The title has a raw and a rendered form that differ, so a test can tell which one a hook
 * returned. The content is the markup of one paragraph, from which the editor test expects a block
 * with the text `Text`.
 */
const open = (id: number, title: string) =>
	dispatch.openEntityRecord('postType', 'post', {
		id,
		title: { raw: title, rendered: `<b>${title}</b>` },
		content: { raw: '<!-- vt:paragraph -->\n<p>Text</p>\n<!-- /vt:paragraph -->' },
	});

beforeEach(() => {
	registry = createRegistry([store], defaultRegistry);
	dispatch = unlock(registry.dispatch(store));
	// The entity has to be defined before `open` puts a record of it into the store. Its
	// `rawAttributes` are the fields that are edited as plain strings although the server sends
	// objects.
	dispatch.addEntities([
		{
			kind: 'postType',
			name: 'post',
			rawAttributes: ['title', 'content'],
			transientEdits: { blocks: true, selection: true },
		},
	]);
	open(1, 'One');
	container = document.createElement('div');
	root = createRoot(container);
});
afterEach(() => act(() => root.unmount()));

const draw = (view: React.ReactNode) =>
	act(() => root.render(<RegistryProvider value={registry}>{view}</RegistryProvider>));

test('views find out from the providers around them which record they work on', () => {
	const Ids = () =>
		[
			useEntityId('postType', 'post'),
			useEntityId('postType', 'page'),
			useEntityId('root', 'site'),
		].join();
	draw(
		<EntityProvider kind="root" type="site" id="index">
			<EntityProvider kind="postType" type="post" id={1}>
				<EntityProvider kind="postType" type="page" id={2}>
					<Ids />
				</EntityProvider>
				<EntityProvider kind="postType" type="post" id={3}>
					<Ids />
				</EntityProvider>
			</EntityProvider>
		</EntityProvider>,
	);
	// The first `Ids` is inside post 1 and page 2 and gives `1,2,index`. The second is inside post
	// 3, which replaces post 1, but beside page 2. Its page is undefined, which `join` turns into
	// an empty string, giving `3,,index`.
	expect(container.textContent).toBe('1,2,index3,,index');
});

test('a field shows its edits beside what the server sent', () => {
	// Collects the setters of all renders. One entry at the end means that an edit did not create
	// a new setter.
	const setters = new Set<unknown>();
	let edit = (_title: unknown) => {};
	function Title({ id }: { id?: number }) {
		const [title, setTitle, full] = useEntityProp('postType', 'post', 'title', id);
		setters.add(setTitle);
		edit = setTitle;
		return `${title} ${full?.rendered}`;
	}
	draw(
		<EntityProvider kind="postType" type="post" id={1}>
			<Title />
		</EntityProvider>,
	);
	expect(container.textContent).toBe('One <b>One</b>');
	act(() => edit('Two'));
	expect(container.textContent).toBe('Two <b>One</b>');
	expect(setters.size).toBe(1);
	// Without a provider the explicit key counts. Nothing was received for record 9, so both the
	// value and the full value are undefined.
	draw(<Title id={9} />);
	expect(container.textContent).toBe('undefined undefined');
});

test('a field of a record without a key is read and edited', () => {
	dispatch.addEntities([{ kind: 'root', name: 'site', __experimentalNoFetch: true }]);
	// The record has no key, and neither a provider nor an argument sets one. Reading and editing
	// must therefore both work with an undefined key.
	dispatch.receiveEntityRecords('root', 'site', { title: 'Harbour' });
	function Title() {
		const [title, setTitle] = useEntityProp('root', 'site', 'title');
		return <button onClick={() => setTitle('Tide')}>{title}</button>;
	}
	draw(<Title />);
	expect(container.textContent).toBe('Harbour');
	act(() => container.querySelector('button')!.click());
	expect(container.textContent).toBe('Tide');
});

test('a block editor gets a record’s blocks and gives them back', () => {
	let drawings = 0;
	let editor: ReturnType<typeof useEntityBlockEditor> | undefined;
	function Editor() {
		editor = useEntityBlockEditor('postType', 'post');
		drawings++;
		return editor[0]?.map(({ attributes }) => String(attributes.content)).join();
	}
	const view = (id?: number) =>
		id ? (
			<EntityProvider kind="postType" type="post" id={id}>
				<Editor />
			</EntityProvider>
		) : (
			<Editor />
		);
	const text = (content: string): Block[] => [createBlock('core/paragraph', { content })];

	draw(view());
	// No provider surrounds the editor yet, so there is no key and no list of blocks.
	expect(editor![0]).toBeUndefined();
	draw(view(1));
	expect(container.textContent).toBe('Text');
	const [opened, ...callbacks] = editor!;
	// Counting restarts here to show that editing the title does not draw the editor again, since
	// its list of blocks stays the same.
	drawings = 0;
	act(() => dispatch.editEntityRecord('postType', 'post', 1, { title: 'Typed' }));
	expect(drawings).toBe(0);

	const typed = text('a');
	// Index 2 is `onChange`, which starts an undo step with `a`. Index 1 is `onInput`, which
	// extends that step to `ab`. A single undo therefore skips `a` and returns to the very list
	// that was opened.
	act(() => editor![2](typed, { selection: 'start' }));
	act(() => editor![1](text('ab')));
	expect(container.textContent).toBe('ab');
	expect(editor!.slice(1)).toEqual(callbacks);
	act(() => dispatch.undo());
	expect(editor![0]).toBe(opened);
});

test('buttons for undo and redo follow the history, also while letters amend a step', () => {
	const Buttons = () =>
		useSelect((select) => {
			const { hasUndo, hasRedo } = select(store);
			// The result is a string, so the view is drawn again only when one of the two answers
			// changes. With neither available, just the space between them is left.
			return `${hasUndo() ? 'undo' : ''} ${hasRedo() ? 'redo' : ''}`;
		}, []);
	draw(<Buttons />);
	expect(container.textContent).toBe(' ');
	const edit = { title: 'Typed' };
	// A cached edit has not become a finished step yet, but undo must already be offered for it.
	act(() => dispatch.editEntityRecord('postType', 'post', 1, edit, { isCached: true }));
	expect(container.textContent).toBe('undo ');
	act(() => dispatch.undo());
	expect(container.textContent).toBe(' redo');
	// Opening the record again empties the history, so the redo from before is gone too.
	act(() => open(1, 'Another post'));
	expect(container.textContent).toBe(' ');
});
