import { type Random, createRandom } from '@veltrane/blocks/testing/random';
import type { Block } from '@veltrane/blocks';
import type { FetchOptions } from '@veltrane/fetch';
import { afterAll, afterEach, beforeAll, vi } from 'vitest';
import { type Doc, applyUpdate, encodeStateAsUpdate, encodeStateVector } from 'yjs';
import type { EntityRecord } from '../../entities/types';
import { POST, paragraph } from '../../post-content/testing';

const FLAGS = { __experimentalEnableSync: true, IS_TESSARO_PLUGIN: true };
beforeAll(() => void Object.assign(globalThis, FLAGS));
afterEach(() => void vi.restoreAllMocks());
afterAll(() => {
	for (const flag of Object.keys(FLAGS)) {
		Reflect.deleteProperty(globalThis, flag);
	}
});

/**
 * Creates a site with one post. Like most sites, it stores the time of a save in whole seconds, and trims the
 * title.
 */
export function createSite(...texts: string[]) {
	let seconds = 0;
	const now = () => new Date(seconds * 1000).toISOString().slice(0, -5);
	const post: EntityRecord = {
		id: 1,
		author: 1,
		type: 'post',
		status: 'draft',
		modified_gmt: now(),
		title: { raw: 'Boats' },
		content: {
			raw: texts.map((text) => (text.startsWith('<!--') ? text : paragraph(text))).join('\n\n'),
		},
	};
	const answerTo =
		(user: number) =>
		async ({ path, method = 'GET', data }: FetchOptions) => {
			if (path?.startsWith('/vt/v2/users')) {
				return { id: user };
			}
			if (path?.includes('/autosaves') && user !== post.author) {
				return method === 'GET' ? [] : { id: 31, parent: 1, author: user, ...(data as object) };
			}
			if (method !== 'GET') {
				for (const [field, value] of Object.entries(data as EntityRecord)) {
					const isText = field in { title: 1, excerpt: 1, content: 1 };
					post[field] = isText ? { raw: field === 'title' ? value.trim() : value } : value;
				}
				post.modified_gmt = now();
			}
			return structuredClone(post);
		};
	const answer = answerTo(1);
	return {
		post,
		answerTo,
		answer,
		wait: (time: number) => void (seconds += time),
		/** Saves the post from a phone, which doesn't tell the editors about it. */
		savePhone: (content: string) => answer({ path: '', method: 'PUT', data: { content } }),
	};
}

/**
 * The connections between the editors. Each connection delivers its updates in order, one for each call of
 * `carry`.
 */
export class Network {
	private readonly copies = new Map<string, Map<string, Doc>>();
	private lines: { from: string; to: string; name: string; updates: Uint8Array[] }[] = [];
	private readonly cut = new Set<string>();
	private visits = 0;
	onUpdate = (_update: Uint8Array): void => {};

	join(editor: string) {
		return async (id: string, type: string, document: Doc) => {
			const name = `${type} ${id}`;
			const copies = this.copies.get(name) ?? new Map<string, Doc>();
			this.copies.set(name, copies);
			for (const other of copies.keys()) {
				this.lines.push({ from: editor, to: other, name, updates: [] });
				this.lines.push({ from: other, to: editor, name, updates: [] });
			}
			copies.set(editor, document);
			// If two people write words in the same place, this number decides which words come first. It is
			// set here, so that a session always has the same result.
			document.clientID = ++this.visits;
			// As in a real network, an editor forwards the updates that it receives from others.
			document.on('update', (update: Uint8Array) => {
				this.onUpdate(update);
				for (const line of this.lines) {
					if (line.from === editor && line.name === name && this.isUp(line)) {
						line.updates.push(update);
					}
				}
			});
			this.meet(editor);
			return () => {};
		};
	}

	private readonly isUp = ({ from, to }: { from: string; to: string }) =>
		!this.cut.has(from) && !this.cut.has(to);

	/** Delivers one of the updates that are on their way. Returns false if there are none. */
	carry(random: Random): boolean {
		const busy = this.lines.filter(({ updates }) => updates.length > 0);
		const line = busy.length > 0 && random.pick(busy);
		if (line) {
			applyUpdate(this.copies.get(line.name)!.get(line.to)!, line.updates.shift()!);
		}
		return Boolean(line);
	}

	/**
	 * Returns the fields that an editor shares in addition to the post's texts. A test can change them as a
	 * manipulated editor could.
	 */
	getFields = (editor: string) =>
		this.copies.get('postType/Post--edit 1')!.get(editor)!.getMap('document');

	/** Disconnects an editor for good, as when its page is closed. */
	leave(editor: string): void {
		this.copies.forEach((copies) => copies.delete(editor));
		this.lines = this.lines.filter(({ from, to }) => from !== editor && to !== editor);
	}

	/** Disconnects an editor. Updates that are on their way to it or from it are lost. */
	lose(editor: string): void {
		this.cut.add(editor);
		for (const line of this.lines) {
			if (!this.isUp(line)) {
				line.updates = [];
			}
		}
	}

	/** Connects an editor again. Both ends of each connection then send the changes that the other one lacks. */
	meet(editor: string): void {
		this.cut.delete(editor);
		for (const line of this.lines) {
			if ((line.from === editor || line.to === editor) && this.isUp(line)) {
				const copies = this.copies.get(line.name)!;
				const known = encodeStateVector(copies.get(line.to)!);
				line.updates.push(encodeStateAsUpdate(copies.get(line.from)!, known));
			}
		}
	}
}

export type Answer = ReturnType<typeof createSite>['answer'];

/** The shared documents that a browser has stored, by object type. */
export type Kept = Map<string, Uint8Array>;

/** Opens an editor that has its own instance of each module, like an editor on a page of its own. */
export async function openEditor(
	name: string,
	network: Network,
	answer: Answer,
	kept: Kept = new Map(),
) {
	vi.resetModules();
	const { createSyncProvider } = await import('@veltrane/sync');
	const keep = async (_id: string, type: string, document: Doc) => {
		if (kept.has(type)) {
			applyUpdate(document, kept.get(type)!);
		}
		document.on('update', () => kept.set(type, encodeStateAsUpdate(document)));
		return () => {};
	};
	const provider = createSyncProvider(keep, network.join(name));
	vi.doMock('../load-provider', () => ({ loadSyncProvider: async () => provider }));
	const { setFetchHandler } = await import('@veltrane/fetch');
	setFetchHandler(answer);
	const { createBlock, __unstableSerializeAndClean: write } = await import('@veltrane/blocks');
	const { registerTestBlocks } = await import('@veltrane/blocks/testing');
	registerTestBlocks();
	const { postSync } = await import('../../entities/sync-config');
	const testing = await import('../../post-content/testing');
	const editor = testing.openEditor({
		...testing.postType,
		syncConfig: {
			...postSync,
			fetch: (id) => answer({ path: `/vt/v2/posts/${id}` }) as Promise<EntityRecord>,
		},
		syncObjectType: 'postType/Post',
		getSyncObjectId: String,
	});
	const { core, actions, blocks, shown } = editor;
	core.getEntityRecord(...POST);

	const textOf = ({ attributes }: Block) => String(attributes.content ?? '');
	const listAll = (list: readonly Block[] = shown()): Block[] =>
		list.flatMap((block) => [block, ...listAll(block.innerBlocks)]);
	const texts = () => listAll().filter((block) => block.name === 'core/paragraph');
	return {
		...editor,
		createBlock,
		listAll,
		texts,
		textOf,
		setText: (block: Block, content: string) =>
			blocks.updateBlockAttributes(block.clientId, { content }),
		title: () => (core.getEditedEntityRecord(...POST) || {}).title as string,
		setTitle: (title: string) => actions.editEntityRecord(...POST, { title }),
		save: (options = {}) => actions.saveEditedEntityRecord(...POST, options),
		isDirty: () => core.hasEditsForEntityRecord(...POST),
		html: () => write(shown()),
	};
}

export type Editor = Awaited<ReturnType<typeof openEditor>>;

/** Returns the post's title and content as one text. The title is trimmed, as sites do it. */
export const all = (editor: Editor): string => `${editor.title().trim()} ${editor.html()}`;

export const settle = () => new Promise((resolve) => setImmediate(resolve));

export async function carryAll(network: Network, random: Random): Promise<void> {
	for (let isBusy = true; isBusy;) {
		await settle();
		isBusy = network.carry(random);
		while (network.carry(random)) {
			// The loop delivers updates until none are left.
		}
	}
}

/**
 * Opens a post with these paragraphs in two editors, that of Ann and that of Ben. The returned function
 * `carry` delivers all updates between them.
 */
export async function openPair(...texts: string[]) {
	const network = new Network();
	const site = createSite(...texts);
	const { answer, answerTo } = site;
	const ann = await openEditor('Ann', network, answer);
	const ben = await openEditor('Ben', network, answerTo(2));
	const random = createRandom(1);
	const carry = () => carryAll(network, random);
	await carry();
	return { ...site, network, ann, ben, carry };
}
