/**
 * Checks that all sheets can be read on the narrowest phone, in languages with long words and at large text
 * sizes.
 */
import type * as Blocks from '@veltrane/blocks';
import {
	bundled,
	choose,
	device,
	escape,
	expect,
	find,
	findAll,
	illegible,
	listen,
	offeredActions,
	open,
	reading,
	scenario,
	setTextSize,
	sheets,
	tap,
	type View,
	wait,
} from '@veltrane/phone';
import { everything } from '../everything';

device.width = 320;
device.height = 568;
// Layout that isn't rounded to pixels takes much less time.
device.pixelsPerPoint = 0;

/** Presses each button once, visits the sheets that open, and collects the texts that can't be read there. */
class Visitor {
	readonly faults = new Set<string>();
	readonly places: string[] = [];
	private readonly pressed = new Set<string>();

	constructor(private readonly back: string) {}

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

	private async look(place: string): Promise<void> {
		this.places.push(place);
		if (reading().includes('')) this.faults.add(`${place}: the reader stops where nothing is`);
		for (const size of [1.3, 2, 1]) {
			await setTextSize(size);
			for (const fault of illegible()) this.faults.add(`${place} at ${size}: ${fault}`);
		}
		// Views that scroll by themselves must come to rest before the next tap.
		await wait(900);
	}

	/**
	 * Checks the topmost sheet and all sheets that its buttons open. Afterwards the same sheets are open as
	 * before, or fewer.
	 */
	async visit(place: string): Promise<void> {
		await this.look(place);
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

/**
 * Defines the scenario that opens every sheet in a language. Each language has its own file, so that the
 * files run in parallel.
 */
export function readSheets(locale: string): void {
	scenario(`can be read in ${locale} at any text size`, async () => {
		await open('', { ...everything, locale });
		listen();
		const { createBlock, getBlockFromExample, getBlockTypes, serialize } = bundled<typeof Blocks>(
			'packages/blocks/src/index.ts',
		);
		const { __ } = bundled<{ __(text: string): string }>('packages/i18n/src/index.ts');
		const visitor = new Visitor(__('Go back'));
		const settings = __('Open Settings');
		const up = __('Navigate Up');
		const opened = new Set<string>();
		for (const { name, title, example, parent, ancestor } of getBlockTypes()) {
			const sample = example ? getBlockFromExample(name, example) : createBlock(name);
			const html = parent || ancestor ? '' : serialize([sample]);
			if (!html) continue;
			await open(html, { ...everything, locale });
			const isBlock = ({ props }: View) => String(props.accessibilityLabel).includes(title);
			await tap(findAll(/ 1/).find(isBlock)!);
			for (let isInside = true; isInside;) {
				while (sheets().length > 0) await escape();
				const block = reading().find((saying) => saying.endsWith(', selected')) ?? name;
				for (const tool of tools(__('Document tools'))) {
					const key = tool === settings ? `${block} ${tool}` : tool;
					if (tool === up || opened.has(key) || !tools(__('Document tools')).includes(tool))
						continue;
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
		// If fewer sheets were visited, a path to some of them is broken.
		expect(visitor.places.length).toBeGreaterThan(40);
		expect([...visitor.faults]).toEqual([]);
	});
}
