/*
 * Renders a registered block in a real editor and checks how preset names and custom values in its
 * attributes reach the view, and how the setters write them back. The innermost view stores its
 * props in `given`, which the tests poll because rendering takes time. `show` mounts the editor
 * and returns a reader for the attributes that the editor last reported, so a test calls a setter
 * from `given` and then polls that reader.
 */
import {
	type Block,
	type BlockAttributeValues,
	createBlock,
	registerBlockType,
} from '@veltrane/blocks';
import { SlotFillProvider } from '@veltrane/components';
import { createRoot } from 'react-dom/client';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { beforeAll, expect, onTestFinished, test } from 'vitest';
import { BlockEditorProvider, BlockList } from '../..';
import { useGradient, withColors, withFontSizes } from '.';

const SUNSET = 'linear-gradient(#f00,#ff0)';
/**
 * The slugs show how class names differ: `sea1` becomes `sea-1` in a colour class, while `sunSet`
 * stays as it is in a gradient class.
 */
const features = {
	color: {
		palette: { theme: [{ name: 'Sea', slug: 'sea1', color: '#0000ff' }] },
		gradients: { theme: [{ name: 'Sunset', slug: 'sunSet', gradient: SUNSET }] },
	},
	typography: { fontSizes: { theme: [{ name: 'Large', slug: 'large', size: 24 }] } },
};

/** The props with which the block's view was last rendered. */
let given: Record<string, unknown>;

beforeAll(() => {
	const type = (key: string) => ({ type: key });
	// Each value has two attributes, one for a preset's slug and a `custom` twin. The twin's name
	// must match what `customKey` builds, such as `customLine` for `line`.
	registerBlockType('test/box', {
		title: 'Box',
		category: 'text',
		attributes: {
			...{ backgroundColor: type('string'), customBackgroundColor: type('string') },
			...{ line: type('string'), customLine: type('string') },
			...{ fontSize: type('string'), customFontSize: type('string') },
			...{ gradient: type('string'), customGradient: type('string') },
		},
		edit: withColors('backgroundColor', { line: 'border-color' })(
			withFontSizes('fontSize')((props) => {
				// `useGradient` finds its block through the edit context and not through props, so
				// it has to run inside the block's view.
				given = { ...props, ...useGradient() };
				return null;
			}),
		),
	});
});

/** Shows a block with these attributes. The returned function reads the block's current attributes. */
async function show(attributes: BlockAttributeValues): Promise<() => BlockAttributeValues> {
	let blocks: Block[] = [createBlock('test/box', attributes)];
	const page = document.body.appendChild(document.createElement('div'));
	page.style.cssText = 'position:fixed;inset:0;display:flex';
	const root = createRoot(page);
	// This only replaces the variable and renders nothing, so the provider keeps its first `value`
	// while the reader sees the latest blocks.
	const take = (next: Block[]) => void (blocks = next);
	root.render(
		<GestureHandlerRootView style={{ flex: 1 }}>
			<SlotFillProvider>
				<BlockEditorProvider
					{...{ value: blocks, onChange: take, onInput: take }}
					settings={{ __experimentalFeatures: features }}
				>
					<BlockList />
				</BlockEditorProvider>
			</SlotFillProvider>
		</GestureHandlerRootView>,
	);
	// Runs after a failed test too, so that no editor stays mounted for the next one.
	onTestFinished(() => {
		root.unmount();
		page.remove();
	});
	// Drops the props of the previous test, which would otherwise satisfy the poll before this
	// block has rendered. `fontSize` then becomes defined even for a block without a size, since
	// it is an object.
	given = {};
	await expect.poll(() => given.fontSize).toBeDefined();
	return () => blocks[0]!.attributes;
}

test('a view gets what the names of colours, sizes and gradients stand for', async () => {
	await show({
		backgroundColor: 'sea1',
		customLine: '#123456',
		fontSize: 'gone',
		gradient: 'sunSet',
	});
	// No preset is called `gone`, so there is no size, but the class is still built from the slug.
	// `line` has only a custom colour and therefore no class.
	await expect
		.poll(() => given)
		.toMatchObject({
			backgroundColor: { color: '#0000ff', name: 'Sea', class: 'has-sea-1-background-color' },
			line: { color: '#123456', class: undefined },
			fontSize: { size: undefined, class: 'has-gone-font-size' },
			gradientValue: SUNSET,
			gradientClass: 'has-sunSet-gradient-background',
		});
});

// A row holds a title, a setter, its argument and the one attribute that it should fill. The text
// `24` is compared as a number and finds `large`; `25` finds nothing and is stored as the text it
// was.
test.each<[string, string, string, BlockAttributeValues]>([
	['a colour that has a name', 'setBackgroundColor', '#0000ff', { backgroundColor: 'sea1' }],
	['one that has none', 'setLine', '#00ff00', { customLine: '#00ff00' }],
	['a size that has a name', 'setFontSize', '24', { fontSize: 'large' }],
	['one that has none', 'setFontSize', '25', { customFontSize: '25' }],
	['a gradient that has a name', 'setGradient', SUNSET, { gradient: 'sunSet' }],
	['one that has none', 'setGradient', 'none', { customGradient: 'none' }],
])('a view can set %s', async (_name, setter, value, expected) => {
	// Both attributes of each pair start out filled, so the test can tell that the unused one gets
	// cleared.
	const read = await show({
		...{ backgroundColor: 'old', customBackgroundColor: 'old', line: 'old', customLine: 'old' },
		...{ fontSize: 'old', customFontSize: 'old', gradient: 'old', customGradient: 'old' },
	});
	await expect.poll(() => read()).toBeDefined();
	const [key] = Object.keys(expected) as [string];
	(given[setter] as (value: string) => void)(value);
	await expect.poll(() => read()).toMatchObject(expected);
	// Derives the twin's name in either direction: `customLine` gives `line`, and `gradient` gives
	// `customGradient`.
	const other = key.startsWith('custom')
		? key.charAt(6).toLowerCase() + key.slice(7)
		: `custom${key.charAt(0).toUpperCase()}${key.slice(1)}`;
	expect(read()[other]).toBeUndefined();
});
