// Random sessions in which the user writes a post, chooses who can read it, and saves it. The site answers
// late, sometimes refuses a request, stores every field that it is sent, and can't be reached for a while.
// `SEEDS=17` or `SEEDS=100-199` plays other sessions.
import { parse } from '@veltrane/blocks';
import { chooseSeeds, createRandom } from '@veltrane/blocks/testing/random';
import { store as editorStore } from '@veltrane/editor/browser';
import { expect, it, onTestFinished } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { text } from '../host/site/rest/records';
import type { Route } from '../host/site/rest/site';
import { addPost, button, control, open, press, publish, site } from './scene';

const STEPS = 40;
const LONGEST_WAY = 80;
const LONGEST_STEP = 45_000;
const PAST = '2024-05-04T09:00:00';
const AHEAD = '2999-02-03T09:00:00';
const STATUSES: Record<string, string> = {
	draft: 'Draft',
	pending: 'Pending',
	private: 'Private',
	future: 'Scheduled',
	publish: 'Published',
};

interface Standing {
	status: string;
	password: string;
	date: string | null;
}

interface StoredPost extends Standing {
	content: { raw: string };
	tags: number[];
	categories: number[];
}

/** Whether everybody can read the post now. */
const isPublic = ({ status, password, date }: Standing) =>
	status === 'publish' && !password && date !== AHEAD;

/**
 * Waits for a step. If the step doesn't end, fails with its name, as the test runner would only say that the
 * time is up.
 */
async function inTime(name: string, step: unknown): Promise<void> {
	let timer: ReturnType<typeof setTimeout> | undefined;
	const limit = new Promise((_end, fail) => {
		timer = setTimeout(() => fail(new Error(`"${name}" doesn't end.`)), LONGEST_STEP);
	});
	await Promise.race([step, limit]).finally(() => clearTimeout(timer));
}

const withPlainSpaces = (words: unknown) => String(words).replaceAll(/&nbsp;|\u00a0/g, ' ');

it.each(chooseSeeds('8,9,19,313', import.meta.env.SEEDS))(
	'saves what the page shows, and publishes only by a press (seed %i)',
	async (seed) => {
		const random = createRandom(seed);
		const id = addPost(500 + seed, {
			status: random.pick(['auto-draft', ...Object.keys(STATUSES)]),
			date: random.pick([PAST, AHEAD]),
			password: random.pick(['', 'hunter2']),
			content: text('<!-- vt:paragraph -->\n<p>Ebb</p>\n<!-- /vt:paragraph -->'),
		});
		const { registry } = await open(id);
		const editor = registry.select(editorStore);
		const { editPost, autosave } = registry.dispatch(editorStore);
		const stored = () => site.find('posts', id) as unknown as StoredPost;
		const read = editor.getEditedPostAttribute;

		const steps: string[] = [];
		/**
		 * For each press that has requested a save: whether everybody was to read the post. The list begins
		 * anew when a save is requested while no request is running.
		 */
		let presses: boolean[] = [];
		/** Whether the last requested save has stored everything that was done before it. */
		let isSettled = false;
		let isKind = false;
		let isAway = false;
		let underWay = 0;
		const faults: string[] = [];

		function fail(): never {
			isSettled = false;
			throw { code: 'down', message: 'Come back later.' };
		}
		const luck = createRandom(-seed);
		const way = () => new Promise((resolve) => setTimeout(resolve, luck.below(LONGEST_WAY)));
		const routes = [...site.routes];
		const update = routes.find(([route]) => route.test('PUT /vt/v2/posts/1'))![1];
		const unreliable = routes.map(([route, answer]): Route => {
			const isRead = /GET|OPTIONS/.test(route.source);
			const isAutosave = route.test('POST /vt/v2/posts/1/autosaves');
			return [
				route,
				async (call) => {
					underWay++;
					try {
						await way();
						// While the site can't be reached, the page can't find out either what became of a
						// save.
						if (isRead && isAway && call.parts[0] === 'posts' && call.parts[1]) fail();
						if (!isRead && !isKind && (isAway || luck.chance(0.1))) fail();
						const takesAll = isAutosave && stored().status.endsWith('draft');
						const write = takesAll ? update : answer;
						const result = await write(call);
						if (write === update && isPublic(stored()) && !presses.includes(true))
							faults.push(`Nobody asked to publish this: ${JSON.stringify(call.data)}`);
						await way();
						// The site has done what it was asked to, but its answer is lost.
						if (!isRead && !isKind && (isAway || luck.chance(0.1))) fail();
						return result;
					} finally {
						underWay--;
					}
				},
			];
		});
		site.routes.splice(0, routes.length, ...unreliable);
		onTestFinished(() => void site.routes.splice(0, routes.length, ...routes));

		const fields = () => [
			...document.querySelectorAll<HTMLElement>('.is-root-container [contenteditable]'),
		];
		const standing = (): Standing => ({
			status: read('status'),
			password: read('password'),
			date: read('date'),
		});
		const isHalfScheduled = ({ status, date }: Standing) => status === 'future' && date !== AHEAD;
		function note(label?: string) {
			if (underWay === 0 && !editor.isSavingPost()) presses = [];
			const chosen = standing();
			if (label === 'Publish') chosen.status = 'publish';
			const isHalf = isHalfScheduled(chosen);
			presses.push(isPublic(isHalf ? (editor.getCurrentPost() as Standing) : chosen));
			isSettled = !isHalf;
		}
		/** Presses "Undo" or "Redo", which may change texts, but never who can read the post. */
		async function stepBy(name: string) {
			const isQuiet = () => underWay === 0 && !editor.isSavingPost();
			const [wasQuiet, before] = [isQuiet(), JSON.stringify(standing())];
			await press(button(name));
			const after = JSON.stringify(standing());
			if (wasQuiet && isQuiet() && after !== before) faults.push(`${name} made it ${after}`);
		}
		async function saveByKeys() {
			note();
			await userEvent.keyboard('{Control>}s{/Control}');
		}
		async function save() {
			fields()[0]!.focus();
			await saveByKeys();
		}
		const chosen = page.getByRole('radio', { checked: true });
		const choices: Record<string, () => Promise<unknown>> = {
			byMouse: () =>
				page.getByRole('radio', { name: random.pick(Object.values(STATUSES)) }).click(),
			byKeys: () =>
				press(chosen, random.pick(['{ArrowUp}', '{ArrowDown}']).repeat(1 + random.below(4))),
			async protect() {
				if (read('status') === 'private') return;
				await press(control('checkbox', 'Password protected'), ' ');
				const field = page.getByLabelText('Password', { exact: true });
				if (field.query()) await press(field, 'x');
			},
			saveByKeys,
		};
		async function choose() {
			const toggle = button(/^Change post status/);
			await press(toggle);
			await expect
				.poll(() => document.activeElement!.closest('.editor-change-status__content'))
				.not.toBeNull();
			for (let count = random.below(4); count >= 0; count--) {
				const name = random.pick(Object.keys(choices));
				steps.push(name);
				isSettled = false;
				await choices[name]!();
			}
			await press(chosen, '{Escape}');
			await expect.element(toggle).toHaveAttribute('aria-expanded', 'false');
		}
		const edits: Record<string, () => unknown> = {
			async write() {
				fields()[0]!.focus();
				await userEvent.keyboard(`{End} ${steps.length}`);
			},
			choose,
			chooseAgain: choose,
			date: () => editPost({ date: random.pick([PAST, AHEAD]) }),
			tag: () => press(control('combobox', 'Add New Tag'), `tag ${random.below(9)}`),
			category: () => press(control('checkbox', 'Bread & Salt'), ' '),
			undo: () => stepBy('Undo'),
			redo: () => stepBy('Redo'),
		};
		const others: Record<string, () => unknown> = {
			save,
			autosave: () => void autosave(),
			loseLine: () => (isAway = !isAway),
			publish: () => publish(note),
		};

		function expectSaved() {
			const { content, status, password, date, tags, categories } = stored();
			expect({
				texts: parse(content.raw).map(({ attributes }) => withPlainSpaces(attributes.content)),
				status: STATUSES[status] ?? 'Draft',
				password,
				date,
				tags,
				categories,
			}).toEqual({
				texts: fields().map(({ textContent }) => withPlainSpaces(textContent)),
				status: button(/^Change post status/).element().textContent,
				password: read('password'),
				date: read('date'),
				tags: read('tags'),
				categories: read('categories'),
			});
		}
		async function rest() {
			isKind = true;
			isAway = false;
			await expect.poll(() => underWay === 0 && !editor.isSavingPost()).toBe(true);
			if (isSettled && !editor.didPostSaveRequestFail()) expectSaved();
			await autosave();
			if (isHalfScheduled(standing())) editPost({ date: AHEAD });
			await save();
			await expect
				.poll(() => underWay === 0 && !editor.isSavingPost() && !editor.isEditedPostDirty())
				.toBe(true);
			expectSaved();
			expect(faults).toEqual([]);
			isKind = false;
		}

		try {
			while (steps.length < STEPS) {
				const isEdit = random.chance(0.7);
				const offered = isEdit ? edits : others;
				const name = random.pick(Object.keys(offered));
				steps.push(name);
				if (isEdit) isSettled = false;
				await inTime(name, offered[name]!());
				if (random.chance(0.15)) {
					steps.push('rest');
					await rest();
				}
			}
			await rest();
		} catch (error) {
			(error as Error).message += `\nSeed ${seed}: ${steps.join(', ')}`;
			throw error;
		}
	},
);
