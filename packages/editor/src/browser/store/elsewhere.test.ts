// Random sessions in which one post is changed here and elsewhere by turns. Words that are written here are
// called "d1", "d2" and so on, words from elsewhere "p1", "p2". The site's answers can get lost, the site may
// change the markup of texts, and the user here goes on writing during a save. `SEEDS=17` or `SEEDS=100-199`
// plays other sessions.
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createBlock } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { chooseSeeds, createRandom } from '@veltrane/blocks/testing/random';
import { store as coreStore } from '@veltrane/core-data';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { RestSite } from '@veltrane/preview/rest-site';
import { expect, it } from 'vitest';
import { unlock } from '../../lock-unlock';
import { type PrivateDispatch, store } from '.';

registerTestBlocks();

const STEPS = 60;
const wordsOf = (text: string): string[] => text.match(/[dp]\d+/g) ?? [];

it.each(chooseSeeds('1-20,38,50,391'))(
	'takes no word off the site that was written elsewhere, unless somebody was told (seed %i)',
	async (seed) => {
		const random = createRandom(seed);
		const isCleaning = random.chance(0.3);
		const site = new RestSite().connect();
		const stored = () => site.find('posts', 101)!;
		if (random.chance(0.3)) stored().status = 'auto-draft';
		const onSite = () => wordsOf((stored().content as { raw: string }).raw);
		const registry = createRegistry(
			[coreStore, blockEditorStore, noticesStore, preferencesStore, store],
			defaultRegistry,
		);
		const post = await registry.resolveSelect(coreStore).getEntityRecord('postType', 'post', 101);
		const editor = unlock<PrivateDispatch>(registry.dispatch(store));
		editor.setupEditor(post!);
		const core = registry.dispatch(coreStore);
		const select = registry.select(store);
		const shown = () => wordsOf(select.getEditedPostContent());

		const steps: string[] = [];
		const faults: string[] = [];
		/**
		 * `told` contains the words from elsewhere about which a press of "Save" has told the user. `given`
		 * contains those that the user has given up since, by pressing "Save" again.
		 */
		const [told, given] = [new Set<string>(), new Set<string>()];
		let isAway = false;
		let minutes = 0;
		/**
		 * Gives the post a new time of its last change. Sites store these times in whole seconds, so each is
		 * a minute after the one before.
		 */
		const touch = () => {
			stored().modified = new Date(Date.UTC(2030, 0, 1, 0, ++minutes)).toISOString().slice(0, 19);
		};
		const fail = () => {
			throw { code: 'down' };
		};
		for (const line of ['GET ', 'PUT ', 'POST /autosaves']) {
			const [method, path = ''] = line.split(' ');
			const index = site.routes.findIndex(([each]) =>
				each.test(`${method} /vt/v2/posts/101${path}`),
			);
			const [route, answer] = site.routes[index]!;
			site.routes[index] = [
				route,
				async (call) => {
					if (call.parts[1] !== '101') return answer(call);
					if (isAway) fail();
					const before = onSite();
					const data = { ...call.data };
					if (isCleaning && typeof data.content === 'string')
						data.content = data.content.replaceAll('<p>', '<p dir="ltr">');
					const saved = (await answer({ ...call, data })) as { id: number };
					const isWrite = Object.keys(data).length > 0;
					if (isWrite) touch();
					const lost = before.filter((word) => word[0] === 'p' && !onSite().includes(word));
					if (lost.some((word) => !given.has(word)))
						faults.push(`${steps.length}: took ${lost.join(' ')}`);
					const result = { ...(saved.id === 101 ? stored() : saved) };
					// After a save, a plug-in on the site may change the post again, which the answer doesn't
					// show.
					if (isWrite && random.chance(0.3)) touch();
					if (random.chance(0.15)) deeds[random.pick(['write', 'undo'])]!();
					if (random.chance(0.15)) fail();
					return result;
				},
			];
		}
		let notice: object | undefined;
		const hear = () => {
			const { getNotices } = registry.select(noticesStore);
			const latest = getNotices().find(({ content }) => content.includes('or save again'));
			if (latest === notice) return;
			notice = latest;
			const missing = onSite().filter((word) => word[0] === 'p' && !shown().includes(word));
			if (notice && missing.length === 0) faults.push(`${steps.length}: false alarm`);
			if (notice && steps.at(-1) === 'autosave') return;
			told.clear();
			if (notice) missing.forEach((word) => told.add(word));
		};
		const deeds: Record<string, () => unknown> = {
			write() {
				const content = [...shown(), `d${steps.length}`].join(' ');
				editor.resetEditorBlocks([createBlock('core/paragraph', { content })]);
			},
			writeMore: () => deeds.write!(),
			elsewhere() {
				// A post that was never saved can't be opened elsewhere.
				if (stored().status === 'auto-draft') return;
				const raw = `<!-- vt:paragraph -->\n<p>${[...onSite(), `p${steps.length}`].join(' ')}</p>\n<!-- /vt:paragraph -->`;
				stored().content = { raw, rendered: raw };
				touch();
			},
			tagElsewhere() {
				stored().tags = [steps.length];
				touch();
			},
			title: () => editor.editPost({ title: `Title ${steps.length}` }),
			tag: () => editor.editPost({ tags: [steps.length] }),
			save() {
				told.forEach((word) => given.add(word));
				return editor.savePost();
			},
			saveTwice: () => Promise.all([deeds.save!(), editor.savePost()]),
			autosave: () => editor.autosave(),
			look: () => void editor.refreshPost(),
			/**
			 * Loads a list of posts that contains this one, as other parts of the page do. The store then
			 * receives the post's latest version together with the list.
			 */
			list: () =>
				registry
					.resolveSelect(coreStore)
					.getEntityRecords('postType', 'post', { search: String(steps.length) }),
			line: () => (isAway = !isAway),
			publish() {
				if (random.chance(0.8)) return undefined;
				told.forEach((word) => given.add(word));
				return editor.savePost({ status: 'publish' });
			},
			undo: () => core.undo(),
			redo: () => core.redo(),
		};
		while (steps.length < STEPS) {
			const name = random.pick(Object.keys(deeds));
			steps.push(name);
			await deeds[name]!();
			hear();
		}
		expect(faults, steps.map((step, at) => `${at + 1} ${step}`).join(', ')).toEqual([]);
	},
);
