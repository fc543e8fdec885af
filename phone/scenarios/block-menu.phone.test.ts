/**
 * Actions on whole blocks, tried on every registered type. The results of transforms are tested by
 * app/src/transforms.test.ts.
 */
import type * as Blocks from '@veltrane/blocks';
import type * as Data from '@veltrane/data';
import {
	block,
	bundled,
	drag,
	expect,
	field,
	findAll,
	handOver,
	host,
	open,
	paragraphs,
	postOf,
	scenario,
	tap,
	wait,
} from '@veltrane/phone';

interface Option {
	value: string;
	disabled?: boolean;
	onSelect: () => void;
}
type ListActions = (registry: object, clientId: string, options: object) => Option[];
type ListTransformations = (registry: object, clientId: string) => { value: string }[];
type Deed = [name: string, act: () => unknown];
type Unlock = (store: unknown) => { transformBlock(clientId: string, name: string): void };

const TOOLBAR = 'packages/block-editor/src/toolbar';
const SETTLED = 1500;

const everything = {
	capabilities: {
		layoutGridBlock: true,
		contactInfoBlock: true,
		tiledGalleryBlock: true,
		isAudioBlockMediaUploadEnabled: true,
		reusableBlock: true,
	},
};

/** A synced pattern of the site. The post `SYNCED` overrides the pattern's text. */
const pattern = {
	id: 7,
	title: { raw: 'Greeting' },
	content: {
		raw: block('paragraph', '<p>Hello</p>', {
			metadata: { name: 'Who', bindings: { content: { source: 'core/pattern-overrides' } } },
		}),
	},
};
const SYNCED = '<!-- vt:block {"ref":7,"content":{"Who":{"content":"Ada"}}} /-->';

const DAMAGED = /This block has invalid content$/;

/** Replaces the block's outer element by one that its type doesn't write, which makes the block invalid. */
const tear = (html: string): string =>
	html.replace(
		/^(<!-- [^]*? -->\n?)<(\w+)([^]*)<\/\2>(?=\n?<!--[^>]*-->$)/,
		'$1<section$3</section>',
	);

/** Returns the content of a post that its readers see: the words and the addresses of its media. */
const contentOf = (html: string): string[] => {
	const text = html.replace(/<!--.*?-->/gs, ' ');
	const addresses = Array.from(
		text.matchAll(/ (?:src|href)="([^"]*)"/g),
		([, address]) => address!,
	);
	const ownWords = Array.from(html.matchAll(/"content":"(\w+)"/g), ([, own]) => own!);
	return [...text.replace(/<[^>]*>/g, ' ').split(/\s+/), ...addresses, ...ownWords].filter(Boolean);
};

scenario('nothing done to a block loses what it holds, and one undo takes it back', async () => {
	host.answer({ fetchRequest: async (path) => (path.includes('/blocks/7') ? pattern : []) });
	await open('', everything);
	const { createBlock, getBlockFromExample, getBlockTypes, serialize } = bundled<typeof Blocks>(
		'packages/blocks/src/index.ts',
	);
	const { defaultRegistry } = bundled<typeof Data>('platform/data/src/index.ts');
	const { listBlockActions } = bundled<{ listBlockActions: ListActions }>(
		`${TOOLBAR}/block-actions-menu/block-actions.ts`,
	);
	const { listTransformations } = bundled<{ listTransformations: ListTransformations }>(
		`${TOOLBAR}/list-transformations.ts`,
	);
	const { unlock } = bundled<{ unlock: Unlock }>('packages/block-editor/src/lock-unlock.ts');
	const { getBlockOrder } = defaultRegistry.select('core/block-editor')!;

	const samples = getBlockTypes()
		.filter(({ parent, ancestor }) => !parent && !ancestor)
		.map(({ name, example }) =>
			serialize([example ? getBlockFromExample(name, example) : createBlock(name)]),
		)
		.filter(Boolean);
	samples.push(SYNCED, ...samples.map(tear).filter((torn) => !samples.includes(torn)));
	const failures: string[] = [];
	const done = new Set<string>();
	for (const sample of samples) {
		const post = postOf(sample, paragraphs('End'));
		await open(post, everything);
		const before = contentOf(post);
		const target = () => getBlockOrder()[0]!;
		const list = () =>
			listBlockActions(defaultRegistry, target(), {
				wrapBlockMover: true,
				onDelete: () => defaultRegistry.dispatch('core/block-editor')!.removeBlock!(target()),
				onTransform() {},
			});
		const choose = (value: string) =>
			list()
				.find((option) => option.value === value)
				?.onSelect();

		const deeds: Deed[] = [
			...['forward', 'duplicate', 'group', 'ungroup'].map((name): Deed => [
				name,
				() => choose(`${name}ButtonOption`),
			]),
			['detach', () => choose('convertToRegularBlocksOption')],
			['recover', () => findAll(DAMAGED).length > 0 && tap(DAMAGED)],
			[
				'drop',
				() => {
					const { y, height } = field('End').view.frame;
					return drag(findAll('draggable-trigger-content')[0]!, y + height);
				},
			],
			...listTransformations(defaultRegistry, target()).map(({ value }): Deed => [
				`to ${value}`,
				() => unlock(defaultRegistry.dispatch('core/block-editor')).transformBlock(target(), value),
			]),
			[
				'cut and paste',
				() => {
					choose('cutButtonOption');
					choose('pasteButtonOption');
				},
			],
		];
		for (const [deed, act] of deeds) {
			const name = `${/vt:(\S+)/.exec(sample)?.[1]}, ${deed}`;
			await act();
			await wait(SETTLED);
			const { html } = await handOver();
			const left = contentOf(html);
			const lost = before.filter((each) => !left.includes(each));
			if (lost.length > 0) failures.push(`${name}: loses ${lost.join(' ')}`);
			if (html === post) continue;
			done.add(deed);
			host.send('onUndoPressed');
			if (deed === 'cut and paste') host.send('onUndoPressed');
			await wait(SETTLED);
			if ((await handOver()).html !== post) {
				failures.push(`${name}: one undo doesn't take it back`);
				await open(post, everything);
			}
		}
	}
	expect(failures).toEqual([]);
	const offered = [
		...['forward', 'duplicate', 'group', 'ungroup', 'detach', 'recover', 'drop'],
		...['to core/quote', 'cut and paste'],
	];
	expect(offered.filter((deed) => !done.has(deed))).toEqual([]);
});
