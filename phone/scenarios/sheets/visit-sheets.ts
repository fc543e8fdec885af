/** The narrowest phone, in languages of long words and large letters. */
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
// Spares most of the layout's time.
device.pixelsPerPoint = 0;

/** Opens all that buttons lead to, each once, and answers with what can't be read there. */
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
		// What scrolls by itself comes to rest before a finger is put on it.
		await wait(900);
	}

	/** Leaves the sheets as they were, or closed. */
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

/** The names of the buttons that work on the selected block. */
const tools = (name: string): string[] =>
	findAll(/./, find(name))
		.filter(({ props }) => props.accessible && props.accessibilityLabel)
		.map(({ props }) => String(props.accessibilityLabel));

/** Opens every sheet in this language. Each has a file of its own: they run side by side. */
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
		// So many there are at least, or the way to them is lost.
		expect(visitor.places.length).toBeGreaterThan(40);
		expect([...visitor.faults]).toEqual([]);
	});
}
