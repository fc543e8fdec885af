/** What the menu of a block does, on every registered type. The results of transforms are held by app/src/transforms.test.ts. */
import type * as Blocks from '@veltrane/blocks';
import type * as Data from '@veltrane/data';
import {
	bundled,
	expect,
	handOver,
	host,
	open,
	paragraphs,
	postOf,
	scenario,
	wait,
} from '@veltrane/phone';

interface Option {
	value: string;
	disabled?: boolean;
	onSelect: () => void;
}
type ListActions = (registry: object, clientId: string, options: object) => Option[];
type ListTransformations = (registry: object, clientId: string) => { value: string }[];
type Unlock = (store: unknown) => { transformBlock(clientId: string, name: string): void };

const TOOLBAR = 'packages/block-editor/src/toolbar';
const SETTLED = 1500;

const everything = {
	capabilities: {
		layoutGridBlock: true,
		contactInfoBlock: true,
		tiledGalleryBlock: true,
		isAudioBlockMediaUploadEnabled: true,
	},
};

/** What a reader gets of a post: its words, and the addresses of its media. */
const contentOf = (html: string): string[] => {
	const text = html.replace(/<!--.*?-->/gs, ' ');
	const addresses = Array.from(
		text.matchAll(/ (?:src|href)="([^"]*)"/g),
		([, address]) => address!,
	);
	return [...text.replace(/<[^>]*>/g, ' ').split(/\s+/), ...addresses].filter(Boolean);
};

scenario('the menu of each block loses nothing, and one undo takes back what it did', async () => {
	await open('', everything);
	const { createBlock, getBlockFromExample, getBlockTypes, serialize } = bundled<typeof Blocks>(
		'packages/blocks/src/index.ts',
	);
	const { defaultRegistry } = bundled<typeof Data>('platform/data/src/index.ts');
	const { listBlockActions } = bundled<{ listBlockActions: ListActions }>(
		`${TOOLBAR}/block-actions-menu/block-actions.ts`,
	);
	const { listTransformations } = bundled<{ listTransformations: ListTransformations }>(
		`${TOOLBAR}/block-transformations.tsx`,
	);
	const { unlock } = bundled<{ unlock: Unlock }>('packages/block-editor/src/lock-unlock.ts');
	const { getBlockOrder } = defaultRegistry.select('core/block-editor')!;

	const samples = getBlockTypes()
		.filter(({ parent, ancestor }) => !parent && !ancestor)
		.map(({ name, example }) =>
			serialize([example ? getBlockFromExample(name, example) : createBlock(name)]),
		)
		.filter(Boolean);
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
				onDelete() {},
				onTransform() {},
			});
		const choose = (value: string) =>
			list()
				.find((option) => option.value === value)
				?.onSelect();

		const deeds: [string, () => void][] = [
			...['forward', 'duplicate', 'group', 'ungroup'].map((name): [string, () => void] => [
				name,
				() => choose(`${name}ButtonOption`),
			]),
			...listTransformations(defaultRegistry, target()).map(({ value }): [string, () => void] => [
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
			act();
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
	const offered = ['forward', 'duplicate', 'group', 'ungroup', 'to core/quote', 'cut and paste'];
	expect(offered.filter((deed) => !done.has(deed))).toEqual([]);
});
