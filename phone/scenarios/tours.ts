/** Ways through the editor that lead past every block and every sheet. */
import type * as Blocks from '@veltrane/blocks';
import {
	bundled,
	choose,
	escape,
	find,
	findAll,
	listen,
	offeredActions,
	open,
	paragraphs,
	reading,
	sheets,
	tap,
	type View,
	wait,
} from '@veltrane/phone';
import { everything } from './everything';

/** Called at each stop of a tour with the name of the place. */
export type Look = (place: string) => void | Promise<void>;

const blocks = () => bundled<typeof Blocks>('packages/blocks/src/index.ts');

/** Returns an example of each block that can stand on its own, as the HTML of a post. */
export function samples(): { title: string; html: string }[] {
	const { createBlock, getBlockFromExample, getBlockTypes, serialize } = blocks();
	return getBlockTypes()
		.filter(({ parent, ancestor }) => !parent && !ancestor)
		.map(({ name, title, example }) => ({
			title,
			html: serialize([example ? getBlockFromExample(name, example) : createBlock(name)]),
		}))
		.filter(({ html }) => html);
}

/** Returns the row of the first block with this title. */
const rowOf = (title: string): View =>
	findAll(/ 1/).find(({ props }) => String(props.accessibilityLabel).includes(title))!;

/** Opens a new post, and then an example of each block, which is selected too. */
export async function tourBlocks(look: Look): Promise<void> {
	await open('', everything);
	await look('A new post');
	for (const { title, html } of samples()) {
		await open(html, everything);
		await look(title);
		await tap(rowOf(title));
		await look(`${title}, selected`);
	}
}

/**
 * Adds each block of the menu to a post of its own. The post begins with a paragraph, because a post that is
 * only an empty paragraph is saved as an empty post.
 */
export async function tourMenu(look: Look): Promise<void> {
	await open('', everything);
	await tap('Add block');
	const labels = findAll(/ block$/, find('Blocks menu')).map(({ props }) =>
		String(props.accessibilityLabel),
	);
	for (const label of labels) {
		await open(paragraphs('One'), everything);
		await tap('Add block');
		await tap(find(label, find('Blocks menu')));
		await look(label);
	}
}

/** Presses each button once, and looks at the sheets that open. */
class Visitor {
	private readonly pressed = new Set<string>();

	constructor(
		private readonly back: string,
		private readonly look: Look,
	) {}

	private next(): string | undefined {
		return reading().find((saying) => {
			const [name] = saying.split(/[,.]/);
			return (
				/, button/.test(saying) &&
				!saying.includes('dimmed') &&
				name !== this.back &&
				!this.pressed.has(name!) &&
				this.pressed.add(name!)
			);
		});
	}

	/**
	 * Looks at the topmost sheet and all sheets that its buttons open. Afterwards the same sheets are open as
	 * before, or fewer.
	 */
	async visit(place: string): Promise<void> {
		await this.look(place);
		// Views that scroll by themselves must come to rest before the next tap.
		await wait(900);
		const depth = sheets().length;
		for (let saying; (saying = this.next());) {
			const before = reading();
			await choose(saying);
			if (offeredActions().length > 0) await tap(offeredActions().at(-1)!);
			if (sheets().length < depth) return;
			const isSame = reading().filter((one) => before.includes(one)).length > before.length / 2;
			if (isSame && sheets().length === depth) continue;
			await this.visit(`${place} › ${saying.split(',')[0]}`);
			if (sheets().length > depth) await escape();
			else if (findAll(this.back).length > 0) await tap(this.back);
			if (sheets().length < depth) return;
		}
	}
}

/** Returns the labels of the buttons in the toolbar with this name. */
const tools = (name: string): string[] =>
	findAll(/./, find(name))
		.filter(({ props }) => props.accessible && props.accessibilityLabel)
		.map(({ props }) => String(props.accessibilityLabel));

/** Opens every sheet that the tools of any block lead to, with a screen reader. */
export async function tourSheets(look: Look, locale = 'en'): Promise<void> {
	await open('', { ...everything, locale });
	listen();
	const { __ } = bundled<{ __(text: string): string }>('packages/i18n/src/index.ts');
	const visitor = new Visitor(__('Go back'), look);
	const settings = __('Open Settings');
	const up = __('Navigate Up');
	const opened = new Set<string>();
	for (const { title, html } of samples()) {
		await open(html, { ...everything, locale });
		await tap(rowOf(title));
		for (let isInside = true; isInside;) {
			while (sheets().length > 0) await escape();
			const block = reading().find((saying) => saying.endsWith(', selected')) ?? title;
			for (const tool of tools(__('Document tools'))) {
				const key = tool === settings ? `${block} ${tool}` : tool;
				if (tool === up || opened.has(key) || !tools(__('Document tools')).includes(tool)) continue;
				opened.add(key);
				await tap(tool);
				if (offeredActions().length > 0) await tap(offeredActions().at(-1)!);
				if (sheets().length > 0) await visitor.visit(`${block} › ${tool}`);
				while (sheets().length > 0) await escape();
			}
			isInside = findAll(up).length > 0;
			if (isInside) await tap(up);
		}
	}
}
