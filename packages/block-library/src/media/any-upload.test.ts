/**
 * Plays random sessions of a user who writes two posts with media while a host uploads these. The user cuts,
 * pastes, undoes, types HTML, closes and opens posts, and sometimes restarts the app. `SEEDS=7` or
 * `SEEDS=100-199` plays other sessions.
 */
import type { Block, BlockAttributeValues } from '@veltrane/blocks';
import { type Random, createRandom } from '@veltrane/blocks/testing/random';
import type { MediaId } from '@veltrane/host';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';

const SITE = 'https://site.example/';
const STEPS = 60;
const CONTAINERS = ['group', 'column', 'cover', 'media-text', 'quote'].map((one) => `core/${one}`);

const [UPLOADING, SUCCEEDED, FAILED, RESET, PAUSED] = [1, 2, 3, 4, 11];

interface HostFile {
	/** The file's number. All texts about the file and all of its addresses contain it. */
	n: number;
	id: MediaId;
	url: string;
	state: number;
}

/** A host with one of many possible behaviours. Its list of files outlives the app, unless it `forgets`. */
class Host {
	files: HostFile[] = [];
	/** The numbers of the files on the phone, by their addresses. */
	readonly photos = new Map<string, number>();
	/** The numbers of the files whose upload the user has cancelled. */
	readonly gone = new Set<number>();
	isRefusing = false;
	isEditing = false;
	/** Whether the user stops a running upload when the host asks. */
	isStopping = true;
	emit: (name: 'mediaUpload' | 'mediaAppend', payload: never) => void = () => {};

	constructor(
		private readonly random: Random,
		private readonly note: (what: string) => void,
		readonly manners = {
			name: random.pick([Number, String, (count: number) => `F-${count}`]),
			/** The state that the host reports when the editor cancels a file. 0 stands for no report. */
			atCancel: random.pick([0, FAILED, RESET]),
			/**
			 * The number that the site adds to a file's number to get its id. With 1, the ids of the site and
			 * those of the host can be equal.
			 */
			onSite: random.pick([1, 1000]),
			/** Whether the host reports a thumbnail of a file that it uploads. */
			hasThumbnails: random.chance(0.5),
			/** Whether the host reports the site's id of an uploaded file, and not just its address. */
			hasServerId: random.chance(0.8),
			/** Whether uploads go on while no post is open. */
			goesOn: random.chance(0.5),
			/**
			 * Whether the host sends reports twice, late and out of order, and its numbers sometimes as
			 * texts.
			 */
			isSloppy: random.chance(0.5),
			/** Whether the host neither reports nor uploads a file until the user asks for it. */
			isSilent: random.chance(0.2),
			/** Whether a file that the host imports again keeps its address. */
			keepsAddress: random.chance(0.3),
			/** Whether the host forgets its files when the app starts, and then counts from 1 again. */
			forgets: random.chance(0.3),
		},
	) {}

	restart(): void {
		if (this.manners.forgets) this.files = [];
	}

	take(n = this.photos.size + 1, url = `file:///${n}.jpg`): HostFile {
		this.photos.set(url, n);
		const file = { n, url, id: this.manners.name(this.files.length + 1), state: 0 };
		this.files.push(file);
		return file;
	}

	find(id: MediaId): HostFile | undefined {
		return this.files.find((file) => String(file.id) === String(id));
	}

	tell({ id: mediaId, n, state }: HostFile): void {
		if (state === 0) return;
		this.note(`host: ${mediaId} (${n}) is ${state}`);
		const place = {
			mediaUrl: `${SITE}${n}.jpg`,
			mediaServerId: this.manners.hasServerId ? this.manners.onSite + n : null,
		};
		const { hasThumbnails, isSloppy } = this.manners;
		const thumbnail = state === UPLOADING && hasThumbnails && { mediaUrl: `file:///${n}t.jpg` };
		const more = state === SUCCEEDED ? place : thumbnail;
		const { files } = this;
		const say = () => {
			if (files !== this.files) return;
			const numbers = { mediaId, state };
			const asTexts = { mediaId: String(mediaId), state: String(state) };
			const report = isSloppy && this.random.chance(0.3) ? asTexts : numbers;
			this.emit('mediaUpload', { ...report, progress: this.random(), ...more } as never);
		};
		if (isSloppy && this.random.chance(0.3)) setTimeout(say, this.random.pick([0, 100, 1000]));
		if (isSloppy && state === UPLOADING && this.random.chance(0.2)) setTimeout(say, 300);
		else say();
	}

	/** Returns the site's records of media. */
	answer(path: string): unknown {
		const [, one, many] = /media(?:\/(\d+)|.*include=([^&]+))/.exec(path) ?? [];
		const records = decodeURIComponent(one ?? many ?? '')
			.split(',')
			.map((id) => {
				const source_url = `${SITE}${Number(id) - this.manners.onSite}.jpg`;
				const sizes = { large: { source_url: `${source_url}?large` } };
				return { id: Number(id), source_url, media_details: { sizes } };
			});
		return one ? records[0] : records;
	}

	become(file: HostFile, state: number): void {
		if (file.state === SUCCEEDED) return;
		file.state = state;
		this.tell(file);
	}

	readonly bridge = {
		mediaUploadSync: () => {
			if (this.manners.isSilent) return;
			setTimeout(() => this.files.forEach((file) => this.tell(file)));
		},
		requestImageUploadCancel: (id: MediaId) => {
			const file = this.find(id);
			if (!file || file.state === SUCCEEDED || (this.manners.goesOn && !this.isEditing)) return;
			this.note(`cancelled: ${id}`);
			file.state = FAILED;
			setTimeout(
				() => file.state === FAILED && this.tell({ ...file, state: this.manners.atCancel }),
			);
		},
		requestImageUploadCancelDialog: (id: MediaId) => {
			const file = this.find(id);
			if (!file || !this.isStopping || file.state === SUCCEEDED) return;
			this.gone.add(file.n);
			this.become(file, RESET);
		},
		requestImageFailedRetryDialog: (id: MediaId) => {
			const file = this.find(id);
			if (!file) return;
			if (file.state === SUCCEEDED) this.tell(file);
			else this.become(file, UPLOADING);
		},
		requestMediaImport: (url: string, answer: (id: MediaId, url: string) => void) => {
			const n = this.photos.get(url)!;
			this.note(`import: ${url}${this.isRefusing ? ', refused' : ''}`);
			const file = this.isRefusing
				? { id: 0, url: '' }
				: this.take(n, this.manners.keepsAddress ? url : `${url.slice(0, -4)}i.jpg`);
			setTimeout(() => answer(file.id, file.url), this.random.pick([0, 300, 3000]));
		},
	};
}

/** Starts the app with an empty memory, like a new process. */
async function startApp(host: Host) {
	vi.resetModules();
	const blocks = await import('@veltrane/blocks');
	const { registerBlockModels } = await import('../models');
	const uploads = await import('@veltrane/block-editor/uploads');
	const { POST, openEditor, postType } = await import('@veltrane/core-data/testing');
	const { getClipboard, setClipboard } = await import('@veltrane/components/plain');
	const { addAction, removeAction } = await import('@veltrane/hooks');
	const { setFetchHandler } = await import('@veltrane/fetch');
	const { installHost, subscribeMediaAppend } = await import('@veltrane/host');
	registerBlockModels();
	setFetchHandler(async ({ path }) => host.answer(path!));
	host.emit = installHost(host.bridge as never).emit as Host['emit'];
	let taken: Pick<HostFile, 'id' | 'url'>;
	subscribeMediaAppend(({ mediaId, mediaUrl }) => (taken = { id: mediaId, url: mediaUrl }));

	const html = { isShown: false, typed: undefined as string | undefined };
	const editor = openEditor(postType, () => html.isShown);
	const { actions, core } = editor;
	const getHtml = () => html.typed ?? blocks.serialize(core.getEntityBlocks(...POST));
	const setHtml = (text: string, options = {}) => {
		const next = blocks.parseAgain(text, core.getEntityBlocks(...POST));
		actions.changeEntityBlocks(...POST, next, options);
	};
	let follower: ReturnType<typeof uploads.followUploads>;

	return {
		...{ ...editor, ...uploads, html, getClipboard, setClipboard },
		kit: blocks,
		take({ id, url }: HostFile) {
			host.emit('mediaAppend', { mediaType: 'image', mediaId: id, mediaUrl: url } as never);
			return taken;
		},
		open(content: string) {
			editor.open('', content);
			follower = uploads.followUploads(editor.registry, () => core.hasRedo());
			host.isEditing = true;
		},
		close() {
			host.isEditing = false;
			follower.remove();
		},
		/** Returns the post as the host receives it. */
		save() {
			follower.settle();
			return getHtml();
		},
		/** Switches to the HTML view, where `typed` may replace the text, or back to the blocks. */
		toggle(typed?: string) {
			follower.settle();
			if (!html.isShown) {
				Object.assign(html, { isShown: true, typed });
				addAction('native.amend-html', 'field', (change: (text: string) => string) => {
					if (html.typed === undefined) setHtml(change(getHtml()), { undoIgnore: true });
					else html.typed = change(html.typed);
				});
				return;
			}
			follower.settleSoon();
			html.isShown = false;
			removeAction('native.amend-html', 'field');
			setHtml(getHtml());
			html.typed = undefined;
		},
	};
}

const flatten = (blocks: readonly Block[]): Block[] =>
	blocks.flatMap((block) => [block, ...flatten(block.innerBlocks)]);

const numbersIn = (text: string, pattern: RegExp) => [
	...new Set([...text.matchAll(pattern)].map(([, n]) => n!)),
];

/**
 * Returns the numbers in the texts and in the file addresses of a block, or of one picture in a block's list.
 */
function describe(holder: BlockAttributeValues) {
	const text = JSON.stringify(holder);
	const url = Object.values(holder).find((one) => String(one).startsWith('file:')) as string;
	return {
		text,
		words: numbersIn(text, /P(\d+)\./g),
		files: numbersIn(text, /(?:site\.example|file:\/\/)\/(\d+)[it]*\.jpg/g),
		local: url && { id: (holder.mediaId ?? holder.id) as MediaId | undefined, url },
	};
}

async function play(seed: number): Promise<void> {
	const random = createRandom(seed);
	const steps: string[] = [];
	const note = (what: string) => void steps.push(what);
	const host = new Host(random, note);
	let app = await startApp(host);
	const { createBlock, serialize } = app.kit;
	const text = (content: string) => createBlock('core/paragraph', { content });
	const stored = [901, 902].map((n) => {
		const picture = { id: host.manners.onSite + n, url: `${SITE}${n}.jpg`, caption: `P${n}.` };
		const group = createBlock('core/group', {}, [text('In a group')]);
		return serialize([text('One'), group, createBlock('core/image', picture)]);
	});
	let post = 0;
	app.open(stored[post]!);
	const wait = (time = random.pick([0, 0, 50, 250, 1500])) => vi.advanceTimersByTimeAsync(time);
	const fail = (what: string): never => {
		throw new Error(
			`${what} in\n${app.save()}\nSEEDS=${seed} plays this again:\n${steps.join('\n')}`,
		);
	};

	/** Checks that every file is in the block with its text. Returns the files that are still on the phone. */
	const check = () => {
		const saved = flatten(app.kit.parse(app.save()));
		const damaged = saved.find(({ isValid }) => !isValid);
		if (damaged) fail(`${damaged.name} is damaged`);
		const holders = saved.flatMap(({ attributes: { images, ...own } }) =>
			[own, ...((images as BlockAttributeValues[]) ?? [])].map(describe),
		);
		for (const { files, text: own, words } of holders) {
			if (new Set([...files, ...words]).size > 1) fail(`Another's file: ${own}`);
			const isGone = words.some((n) => host.gone.has(Number(n)));
			if (words.length > 0 && files.length === 0 && !isGone && !own.includes('"content"'))
				fail(`Lost: ${own}`);
		}
		return holders.flatMap(({ local }) => local || []);
	};

	const all = () => flatten(app.tree.getBlocks());
	const draw = () => {
		for (const { clientId, name } of all())
			if (CONTAINERS.includes(name) && !app.tree.getBlockListSettings(clientId))
				app.blocks.updateBlockListSettings(clientId, {});
	};
	const insert = (blocks: Block[]) => {
		const places = ['', ...all().map(({ clientId }) => clientId)].filter((root) =>
			blocks.every(({ name }) => app.tree.canInsertBlockType(name, root)),
		);
		app.blocks.insertBlocks(blocks, undefined, random.pick(places) ?? '');
	};
	const create = (file: HostFile): Block => {
		const { id, url } = app.take(file);
		const words = `P${file.n}.`;
		const link = { linkDestination: 'custom', href: `https://own.example/${words}` };
		const kinds: [string, BlockAttributeValues][] = [
			['image', { id, url, caption: words, sizeSlug: 'large', ...(random.chance(0.3) && link) }],
			['cover', { id, url, alt: words }],
			['media-text', { mediaId: id, mediaUrl: url, mediaType: 'image', mediaAlt: words }],
			['file', { id, href: url, textLinkHref: url, fileName: words }],
			['video', { id, src: url, caption: words }],
			['gallery', { images: [{ id: String(id), url, caption: words }], ids: [null] }],
		];
		const [name, attributes] = random.pick(kinds);
		note(`add ${name} ${file.n}`);
		const block = app.kit.createBlock(`core/${name}`, attributes);
		return name === 'image' && random.chance(0.5)
			? app.kit.createBlock('core/gallery', { linkTo: 'none', sizeSlug: 'large' }, [block])
			: block;
	};
	const withMedia = (name: string, change: (block: Block) => unknown) => () => {
		const block = random.pick(all().filter(({ attributes }) => describe(attributes).words.length));
		if (!block) return;
		note(`${name} ${block.name}`);
		change(block);
	};
	const cut = (block: Block) => {
		app.setClipboard(app.kit.serialize([block]));
		app.blocks.removeBlock(block.clientId);
	};
	const transform = (block: Block) => {
		const kinds = /image|gallery|cover|media-text|file|video|group|columns/;
		const types = app.kit.getPossibleBlockTransformations([block]);
		const type = random.pick(types.filter(({ name }) => kinds.test(name)));
		const next = type && app.kit.switchToBlockType([block], type.name);
		if (next) app.blocks.replaceBlocks(block.clientId, next);
	};
	const move = ({ clientId, name }: Block) => {
		const inside = new Set(flatten([app.tree.getBlock(clientId)!]).map((one) => one.clientId));
		const places = ['', ...all().map((one) => one.clientId)].filter(
			(root) => !inside.has(root) && app.tree.canInsertBlockType(name, root),
		);
		const from = app.tree.getBlockRootClientId(clientId) ?? '';
		app.blocks.moveBlocksToPosition([clientId], from, random.pick(places) ?? '', 0);
	};
	const giveUp = ({ attributes }: Block) => {
		const { local } = describe(attributes);
		if (local && app.readUploadState(local.id, local.url) === 'uploading')
			app.offerUploadOptions(local.id, local.url);
	};
	const replace = ({ clientId, name }: Block) => {
		if (name !== 'core/image') return;
		const file = host.take();
		const { id, url } = app.take(file);
		const caption = `P${file.n}.`;
		const none = { linkDestination: 'none', href: undefined };
		app.blocks.updateBlockAttributes(clientId, { id, url, alt: '', caption, ...none });
	};
	const reopen = async () => {
		if (app.html.isShown) app.toggle();
		stored[post] = app.save();
		app.close();
		await wait();
		const running = host.files.filter(({ state }) => state === UPLOADING);
		if (running.length > 0 && random.chance(0.5)) host.become(random.pick(running), SUCCEEDED);
		const isNew = random.chance(0.3);
		if (isNew) {
			host.restart();
			app = await startApp(host);
		}
		post = random.below(2);
		note(`open ${post}${isNew ? ' in a new process' : ''}`);
		const { hasThumbnails } = host.manners;
		const hasNews = host.files.some(({ state }) => state === SUCCEEDED || (state && hasThumbnails));
		app.open(stored[post]!);
		await wait(300);
		const asRead = app.kit.serialize(app.kit.parse(stored[post]!));
		if (!hasNews && app.save() !== asRead) fail(`Changed by opening: ${asRead}`);
	};
	const goOn = () => {
		const file = random.pick(
			host.files.filter(({ state }) => ![SUCCEEDED, FAILED, RESET].includes(state)),
		);
		if (file) host.become(file, random.pick([UPLOADING, SUCCEEDED, SUCCEEDED, FAILED, PAUSED]));
	};

	const inBlocks: [weight: number, () => unknown][] = [
		[5, () => insert(Array.from({ length: random.pick([1, 1, 3]) }, () => create(host.take())))],
		[1, withMedia('duplicate', ({ clientId }) => app.blocks.duplicateBlocks([clientId]))],
		[1, withMedia('remove', ({ clientId }) => app.blocks.removeBlock(clientId))],
		[2, withMedia('cut', cut)],
		[4, () => (note('paste'), insert(app.kit.parse(String(app.getClipboard() ?? ''))))],
		[2, withMedia('transform', transform)],
		[2, withMedia('move', move)],
		[1, withMedia('replace', replace)],
		[1, withMedia('give up', giveUp)],
		[3, () => app.core.hasUndo() && (note('undo'), app.actions.undo())],
		[2, () => app.core.hasRedo() && (note('redo'), app.actions.redo())],
	];
	const anywhere: [weight: number, () => unknown][] = [
		[
			1.5,
			() => (note('toggle'), app.toggle(random.pick([undefined, `${app.save()}\n\n<p>Typed</p>`]))),
		],
		[1, () => (host.isRefusing = !host.isRefusing)],
		[1.5, reopen],
		[8, goOn],
	];
	for (let step = 0; step < STEPS; step++) {
		const deeds = app.html.isShown ? anywhere : [...inBlocks, ...anywhere];
		let rest = random() * deeds.reduce((sum, [weight]) => sum + weight, 0);
		await deeds.find(([weight]) => (rest -= weight) < 0)![1]();
		if (!app.html.isShown) draw();
		await wait();
		if (random.chance(0.5)) check();
	}

	/** The host uploads the remaining files, and the user taps every sign of a failure. */
	const arrive = async () => {
		host.isRefusing = false;
		host.isStopping = false;
		for (let round = 0; round < 8; round++) {
			// After this time, every file that isn't on the site shows the state of its upload, even a file
			// that the host has just imported and not reported.
			await wait(9000);
			for (const file of host.files) {
				const waits = file.state === 0 && host.manners.isSilent;
				const hasStopped = [FAILED, RESET].includes(file.state);
				// A late report of progress may have been the last one, so the failure is reported again.
				if (hasStopped) host.tell(file);
				else if (!waits) host.become(file, SUCCEEDED);
			}
			await wait(500);
			const left = check();
			if (left.length === 0) return;
			// All states are read before the first tap, because one file can be in several blocks.
			const states = left.map(({ id, url }) => app.readUploadState(id, url));
			for (const [index, { id, url }] of left.entries()) {
				if (states[index] === 'idle' || !app.offerUploadOptions(id, url))
					fail(`${url} (${id}) has no sign that leads on: ${states[index]}`);
			}
		}
		fail('A file never arrives');
	};
	if (app.html.isShown) app.toggle();
	await arrive();
	while (app.core.hasUndo()) {
		note('undo');
		app.actions.undo();
		await arrive();
	}
	app.close();
}

const [from = 1, to = from] = (process.env.SEEDS ?? '1-4').split('-').map(Number);
const seeds = Array.from({ length: to - from + 1 }, (_, at) => from + at);

beforeAll(() => void vi.useFakeTimers());
afterAll(() => void vi.useRealTimers());

test.each(seeds)(
	'each file arrives where its words are, in the session of seed %i',
	async (seed) => {
		expect(await play(seed)).toBeUndefined();
	},
	// The first session takes long, because each start of the app loads all of the editor's models.
	120_000,
);
