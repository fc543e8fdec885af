// Random sessions of writing, pasting and publishing over a slow connection that refuses requests and loses
// answers. Whatever the page says about the post has to be true on the site. `SEEDS=17` or `SEEDS=100-199`
// plays other sessions.
import { chooseSeeds, createRandom } from '@veltrane/blocks/testing/random';
import { type PrivateDispatch as CoreDispatch, store as coreStore } from '@veltrane/core-data';
import { dispatch, select } from '@veltrane/data';
import { type PrivateSelect, store as editorStore } from '@veltrane/editor/browser';
import { store as noticesStore } from '@veltrane/notices';
import { expect, it, onTestFinished } from 'vitest';
import { userEvent } from 'vitest/browser';
import { text } from '../host/site/rest/records';
import type { Route } from '../host/site/rest/site';
import { unlock } from './panels';
import { addPost, button, control, open, press, publish, site } from './scene';

const STEPS = 60;
const LONGEST_WAY = 150;

interface StoredPost {
	status: string;
	title: { raw: string };
	content: { raw: string };
	tags: number[];
}

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
const asks = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
const plain = (words: unknown) => String(words).replaceAll(/&nbsp;|\u00a0/g, ' ');

it.each(chooseSeeds('1,6,9', import.meta.env.SEEDS))(
	'says what the site has, however bad the line is (seed %i)',
	async (seed) => {
		const random = createRandom(seed);
		const luck = createRandom(-seed);
		const id = addPost(20_000 + seed, {
			status: random.pick(['draft', 'draft', 'publish']),
			content: text('<!-- vt:paragraph -->\n<p>Ebb</p>\n<!-- /vt:paragraph -->'),
		});
		const stored = () => site.find('posts', id) as unknown as StoredPost;
		const steps: string[] = [];
		const faults: string[] = [];
		let underWay = 0;
		let isKind = false;
		/** Whether the page gets no answers about the post, although the site handles the requests. */
		let isAway = false;

		const way = () => new Promise((resolve) => setTimeout(resolve, luck.below(LONGEST_WAY)));
		function mayFail(isRead: boolean, words: string): void {
			if (!isRead && !isKind && luck.chance(0.15)) throw { code: 'down', message: words };
		}
		/**
		 * Notes a fault if a request has taken the post from its readers, or has changed what they read, and
		 * the user didn't ask for that.
		 */
		function watchReaders(before: StoredPost): void {
			const { status, title, content } = stored();
			const texts = ({ title, content }: StoredPost) => [title.raw, content.raw].join();
			if (before.status === 'publish' && status !== 'publish') faults.push('It went off the site.');
			const isNews = status === 'publish' && texts(before) !== texts(stored());
			if (isNews && !presses.some(({ isForReaders }) => isForReaders))
				faults.push(`Nobody asked to publish this: ${title.raw} ${content.raw}`);
		}
		const routes = [...site.routes];
		const badLine = routes.map(([route, answer]): Route => {
			const isRead = /GET|OPTIONS/.test(route.source);
			return [
				route,
				async (call) => {
					underWay++;
					const isOfPost = call.parts[0] === 'posts' && Number(call.parts[1]) === id;
					try {
						await way();
						mayFail(isRead, 'Refused.');
						const before = stored();
						const result = await answer(call);
						if (!isRead && isOfPost) watchReaders(before);
						await way();
						if (isAway && isOfPost) throw { code: 'away', message: 'Away.' };
						mayFail(isRead, 'Lost.');
						return result;
					} finally {
						underWay--;
					}
				},
			];
		});
		site.routes.splice(0, routes.length, ...badLine);
		onTestFinished(() => void site.routes.splice(0, routes.length, ...routes));

		// Waits until all requests have ended, as their results would otherwise reach the page of the next
		// session.
		onTestFinished(async () => {
			isKind = true;
			await expect.poll(() => underWay).toBe(0);
		});
		let { registry, leave } = await open(id);
		const editor = () => unlock<PrivateSelect>(registry.select(editorStore));
		const shown = () => ({
			title: plain(editor().getEditedPostAttribute('title')).trim(),
			content: plain(editor().getEditedPostContent()),
			tags: editor().getEditedPostAttribute('tags'),
		});
		const kept = () => ({
			title: plain(stored().title.raw).trim(),
			content: plain(stored().content.raw),
			tags: stored().tags,
		});

		/**
		 * All versions of the post that the page has shown since it was opened, each with the work that
		 * wasn't finished at that time.
		 */
		const versions: { text: string; pending: readonly unknown[] }[] = [];
		function follow(): void {
			const [text, pending] = [JSON.stringify(shown()), editor().getPendingWork()];
			if (text === versions.at(-1)?.text) versions.at(-1)!.pending = pending;
			else versions.push({ text, pending });
		}
		/**
		 * Every press that has requested a save, with the version that the page showed. The list begins anew
		 * when a save is requested while no request is running.
		 */
		let presses: { version: number; pending: readonly unknown[]; isForReaders: boolean }[] = [];
		function ask(label?: string): void {
			if (underWay === 0 && !editor().isSavingPost()) presses = [];
			follow();
			presses.push({
				version: versions.length - 1,
				pending: editor().getPendingWork(),
				isForReaders:
					label === 'Publish' || editor().getEditedPostAttribute('status') === 'publish',
			});
		}
		const heard = new Set<unknown>(select(noticesStore).getNotices());
		function listen(): void {
			for (const notice of select(noticesStore).getNotices()) {
				if (heard.has(notice)) continue;
				heard.add(notice);
				const { status, content } = notice;
				steps.push(`"${content}"`);
				if (/Publishing failed/.test(content) && stored().status === 'publish')
					faults.push(`${content}: it is public`);
				if (status !== 'success' || !/saved|updated|published/.test(content)) continue;
				follow();
				const isPublic = stored().status === 'publish';
				if (isPublic !== !/Draft/.test(content)) faults.push(`${content}: ${stored().status}`);
				const text = JSON.stringify(kept());
				const index = versions.findLastIndex((version) => version.text === text);
				const [press] = presses;
				if (!press || index < press.version) faults.push(`${content}: the site has ${text}`);
				else if (isPublic && press.pending.some((work) => versions[index]!.pending.includes(work)))
					faults.push(`${content}: the site lacks what was on its way`);
			}
		}
		let stops: (() => void)[] = [];
		function watch(): void {
			follow();
			stops = [registry.subscribe(follow), registry.subscribe(listen, 'core/notices')];
		}
		const stop = () => stops.forEach((each) => each());
		watch();
		onTestFinished(stop);

		const fields = () => [
			...document.querySelectorAll<HTMLElement>('.is-root-container [contenteditable="true"]'),
		];
		const file = () =>
			new File(['x'], `${random.pick(['gull', 'pier', 'net'])}-${steps.length}.png`, {
				type: 'image/png',
			});
		function give(kind: 'paste' | 'drop', target: Element | null): void {
			const data = new DataTransfer();
			data.items.add(file());
			const options = { bubbles: true, cancelable: true };
			target?.dispatchEvent(
				kind === 'paste'
					? new ClipboardEvent('paste', { ...options, clipboardData: data })
					: new DragEvent('drop', { ...options, dataTransfer: data }),
			);
		}
		const deeds: Record<string, () => unknown> = {
			async write() {
				random.pick(fields())?.focus();
				await userEvent.keyboard(`{End} ${random.pick(['ebb', 'flow', 'slack '])}`);
			},
			async title() {
				find('[aria-label^="Post title"]')!.focus();
				await userEvent.keyboard(`{End}${random.pick([' ', 'tide', ' and '])}`);
			},
			async paste() {
				random.pick(fields())?.focus();
				if (random.chance(0.5)) await userEvent.keyboard('{End}{Enter}');
				give('paste', document.activeElement);
			},
			drop: () => give('drop', random.pick([...document.querySelectorAll('[data-block]')])),
			tag: () => press(control('combobox', 'Add New Tag').first(), `tag ${random.below(9)}{Enter}`),
			undo: () => press(button('Undo')),
			redo: () => press(button('Redo')),
			async save() {
				fields()[0]?.focus();
				ask();
				await userEvent.keyboard('{Control>}s{/Control}');
			},
			autosave: () => void registry.dispatch(editorStore).autosave(),
			publish() {
				isAway ||= random.chance(0.4);
				return publish(ask);
			},
			choose: () => registry.dispatch(editorStore).editPost({ status: 'publish' }),
			async cancel() {
				const cancel = find('.editor-post-publish-panel__header-cancel-button button');
				if (!cancel || cancel.matches(':disabled, [aria-disabled=true]')) return;
				const wasPublic = stored().status === 'publish';
				const isWaiting = editor().isPressed() && !editor().isPressSent();
				cancel.click();
				steps.push(isWaiting ? 'taken back' : 'closed');
				if (!isWaiting || wasPublic) return;
				await expect.poll(() => underWay).toBe(0);
				if (stored().status === 'publish') faults.push('It was taken back, and is public.');
			},
			async reload() {
				if (underWay > 0 || asks()) return;
				stop();
				leave();
				isAway = false;
				unlock<CoreDispatch>(dispatch(coreStore)).forgetSite();
				({ registry, leave } = await open(id));
				watch();
				expect(shown()).toEqual(kept());
			},
			loseLine: () => void (isAway = !isAway),
			wait: () => new Promise((resolve) => setTimeout(resolve, random.below(400))),
		};

		function check(): void {
			const willBeLeft = asks() ? shown() : kept();
			expect(willBeLeft, 'The browser lets the page go.').toEqual(shown());
			expect(faults).toEqual([]);
		}
		async function rest(): Promise<void> {
			isKind = true;
			isAway = false;
			await expect.poll(() => underWay === 0 && !editor().isSavingPost()).toBe(true);
			check();
			await registry.dispatch(editorStore).autosave();
			expect(editor().isCurrentPostPublished()).toBe(stored().status === 'publish');
			fields()[0]?.focus();
			ask();
			await userEvent.keyboard('{Control>}s{/Control}');
			await expect.poll(() => underWay === 0 && !editor().isSavingPost() && !asks()).toBe(true);
			check();
			isKind = false;
		}

		try {
			while (steps.length < STEPS) {
				const isHasty = editor().hasPendingWork() && random.chance(0.5);
				const name = random.pick(isHasty ? ['publish', 'save', 'cancel'] : Object.keys(deeds));
				steps.push(name);
				await deeds[name]!();
				check();
				if (random.chance(0.1)) await rest();
			}
			await rest();
		} catch (error) {
			(error as Error).message += `\nSeed ${seed}: ${steps.join(', ')}`;
			throw error;
		}
	},
);
