import {
	type Block,
	type BlockAttributeSchema,
	createBlock,
	getBlockType,
	getBlockTypes,
	parse,
	pasteHandler,
	serialize,
	store as blocksStore,
} from '@veltrane/blocks';
import {
	chooseSeeds,
	createRandom,
	damage,
	damageDelimiters,
	getEveryVersion,
} from '@veltrane/blocks/testing';
import { dispatch } from '@veltrane/data';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { __ } from '@veltrane/i18n';
import {
	getLayoutGridTranslation,
	getReelixTranslation,
	getTranslation,
	getZephraTranslation,
} from '@veltrane/languages';
import { expect, it } from 'vitest';
import { initialHtmlZephra } from './mobile/sample-blocks';
import { initialHtmlTessaro } from './sample-post';
import { setupLocale } from './setup-locale';
import { registerEveryBlock } from './testing';

registerEveryBlock();

// Leaves out the variants of the social link: one block type is registered under the name of each service.
const versions = getEveryVersion().filter(({ label }) => !label.startsWith('core/social-link-'));

function createWords() {
	let count = 0;
	return () => `w${++count}w`;
}

const wordsIn = (text: string): string[] => text.match(/w\d+w/g) ?? [];

function findLost(words: readonly string[], text: string): string[] {
	const kept = new Set(wordsIn(text));
	return words.filter((word) => !kept.has(word));
}

/** Yields the post once for each block that the user can edit, with only that block marked as changed. */
function* changeEach(blocks: readonly Block[]): Generator<[changed: Block, post: Block[]]> {
	for (const [index, block] of blocks.entries()) {
		yield [block, blocks.with(index, { ...block })];
		if (!block.isValid || block.name === 'core/missing') continue;
		for (const [changed, innerBlocks] of changeEach(block.innerBlocks)) {
			yield [changed, blocks.with(index, { ...block, innerBlocks })];
		}
	}
}

/** Lists the words of a post that are lost when it is opened or when one of its blocks is changed. */
function findLosses(post: string): string[] {
	const blocks = parse(post);
	const opened = serialize(blocks);
	const outcomes = [
		['opening', opened],
		['opening again', serialize(parse(opened))],
		...Array.from(changeEach(blocks), ([{ name }, changed]) => [
			`changing ${name}`,
			serialize(changed),
		]),
	];
	return outcomes.flatMap(([deed, text]) => {
		const lost = findLost(wordsIn(post), text!);
		return lost.length > 0 ? `${deed} loses ${lost.join(' ')} of\n${post}` : [];
	});
}

it('has the blocks of the plug-ins too', () => {
	const names = [
		'zephra/contact-info',
		'zephra/tiled-gallery',
		'zephra/layout-grid',
		'reelix/video',
	];
	expect(names.filter((name) => !getBlockType(name))).toEqual([]);
});

/** Copies a block, so that `serialize` writes it from its attributes instead of repeating the stored markup. */
const copy = (block: Block): Block => ({ ...block, innerBlocks: block.innerBlocks.map(copy) });

it('has samples that every block would save again', () => {
	const samples = `${initialHtmlTessaro}\n\n${initialHtmlZephra}`;
	expect(serialize(parse(samples).map(copy))).toBe(samples);
});

it.each([
	[
		'a large letter, in a language that is written the other way',
		'<!-- vt:paragraph {"align":"left","dropCap":true} --><p class="has-text-align-left">A</p><!-- /vt:paragraph -->',
	],
	[
		'a gallery that was not measured yet',
		versions.find(({ label }) => label === 'zephra/tiled-gallery 1')!.write(createWords()),
	],
])('leaves a block as other editors save it today: %s', (_what, post) => {
	const blocks = parse(post);
	expect(blocks).toMatchObject([{ isValid: true }]);
	expect(serialize(blocks.map(copy))).not.toBe(post);
	expect(serialize(blocks)).toBe(post);
});

it('reads blocks that look alike as a document would read each', () => {
	const random = createRandom(1);
	const current = versions.filter(({ label }) => label.endsWith(' 0'));
	const readAll = (post: string) =>
		parse(post).map((block) => [block.isValid, serialize(copy(block))]);
	for (const { write } of current.flatMap((version) => Array.from({ length: 10 }, () => version))) {
		const look = new Map<BlockAttributeSchema, unknown>();
		const choose = (schema: BlockAttributeSchema) => {
			if (schema.type === 'number') return 1 + random.below(99);
			if (!look.has(schema)) {
				const value = schema.type === 'boolean' || random.pick(['image', 'video', 'a&b']);
				const isSet = /^(boolean|string)$/.test(String(schema.type)) && random.chance(0.2);
				look.set(schema, isSet ? value : undefined);
			}
			return look.get(schema);
		};
		const post = Array.from({ length: 4 }, () => write(createWords(), choose)).join('\n\n');
		const known = readAll(post);
		addFilter('blocks.getBlockAttributes', 'test', (attributes) => attributes);
		expect(known).toEqual(readAll(post));
		removeFilter('blocks.getBlockAttributes', 'test');
	}
});

it('understands each version of each block, and keeps its words', () => {
	const notUnderstood = versions.filter(({ write }) => {
		const post = write(createWords());
		expect(findLosses(post)).toEqual([]);
		return !parse(post).every(({ isValid }) => isValid);
	});
	expect(notUnderstood.map(({ label }) => label)).toEqual([]);
});

it('keeps ids and other marks in the texts of each version while somebody writes elsewhere', () => {
	const write = (post: string, content: string) => {
		const blocks = parse(post);
		const last = blocks.pop()!;
		return serialize([...blocks, { ...last, attributes: { content } }]);
	};
	for (const version of versions) {
		const word = createWords();
		const old = version
			.write(word)
			.replace(/<p\b/g, (tag) => `${tag} id="${word()}"`)
			.replace(
				/<(?:em|li)\b/g,
				(tag) => `${tag} id="${word()}" lang="${word()}" style="--a:${word()}"`,
			);
		const post = `${old}\n\n<!-- vt:paragraph -->\n<p>a</p>\n<!-- /vt:paragraph -->`;
		const written = write(write(post, 'b'), 'c');
		expect(written).toContain('<p>c</p>');
		expect(findLost(wordsIn(post), written), post).toEqual([]);
	}
});

it('understands each version as well when it is pasted, whatever its style', () => {
	const style = {
		border: { color: '#123abc', radius: '50%', style: 'dashed', width: '3px' },
		color: { background: '#222', gradient: 'linear-gradient(90deg,red 0%,#123abc 100%)' },
		dimensions: { minHeight: '50vh' },
		shadow: '6px 6px 0px -3px rgba(255, 255, 255, 1), 6px 6px rgba(0, 0, 0, 1)',
		spacing: { margin: { top: '-100px' }, padding: { left: 'var:preset|spacing|50' } },
		typography: { fontSize: 'clamp(1rem, 5vw, 3rem)', letterSpacing: '-1px', lineHeight: '1.4' },
	};
	const values: Record<string, unknown> = {
		boolean: true,
		number: 30,
		object: style,
		string: '33%',
	};
	const choose = (schema: BlockAttributeSchema) => schema.enum?.[0] ?? values[String(schema.type)];
	const understood = (blocks: readonly Block[]): unknown[] =>
		blocks.map(({ isValid, innerBlocks }) => [isValid, understood(innerBlocks)]);
	for (const { label, write } of versions) {
		const post = write(createWords(), choose);
		const pasted = pasteHandler({ mode: 'BLOCKS', plainText: post }) as Block[];
		expect(understood(pasted), label).toEqual(understood(parse(post)));
	}
});

it.each(versions)(
	'$label without its closer, or begun twice, leaves the next blocks alone',
	({ write }) => {
		const word = createWords();
		const block = write(word);
		const rest = `\n\n<!-- vt:paragraph -->\n<p>${word()}</p>\n<!-- /vt:paragraph -->`.repeat(2);
		const opener = /^.*?-->/.exec(block)![0].replace('/-->', '-->');
		for (const post of [block.replace(/<!-- \/vt:\S+ -->$/, '') + rest, opener + block + rest]) {
			expect(findLosses(post)).toEqual([]);
			const last = { name: 'core/paragraph', isValid: true };
			expect(parse(post).slice(-2), post).toMatchObject([last, last]);
		}
	},
);

it.each(versions)('$label loses nothing when a block has got into it', ({ write }) => {
	const word = createWords();
	const stray = `<!-- vt:paragraph --><p>${word()}</p><!-- /vt:paragraph -->`;
	expect(findLosses(write(word).replace(/<!-- \/vt:\S+ -->$/, `${stray}$&`))).toEqual([]);
});

it('loses no word of a damaged post, neither by opening it nor by changing a block', () => {
	for (const seed of chooseSeeds('1-1000')) {
		const random = createRandom(seed);
		const word = createWords();
		const sound = Array.from({ length: 4 }, () => random.pick(versions).write(word)).join('\n\n');
		const post = seed % 4 ? damageDelimiters(sound, random) : damage(sound, random);
		expect(() => expect(findLosses(post).join('\n')).toBe(''), `Seed ${seed}`).not.toThrow();
	}
}, 0);

/**
 * Switches the editor to an invented language, in which every text is translated, and to its writing
 * direction.
 */
function speak(language: string, direction: 'ltr' | 'rtl'): void {
	const lookups = [
		getTranslation,
		getZephraTranslation,
		getLayoutGridTranslation,
		getReelixTranslation,
	];
	const keys = lookups.flatMap((lookup) => Object.keys(lookup('de')!)).filter(Boolean);
	const texts = Object.fromEntries(
		keys.map((key) => [key, [`${language} ${key.split('\u0004').at(-1)}`]]),
	);
	const domains = ['zephra', 'layout-grid', 'zephra-reelix-pkg'];
	setupLocale(
		'en',
		{ ...texts, 'text direction\u0004ltr': [direction] },
		getTranslation,
		domains.map((domain) => ({ domain, getTranslation })),
	);
	dispatch(blocksStore).reapplyBlockTypeFilters();
}

// This test must stay the last one in the file, because it leaves the editor in another language.
it('understands in one language what was saved in another', () => {
	function switchOn({
		type,
		source,
		attribute,
		default: usual,
		enum: values,
	}: BlockAttributeSchema) {
		// Earlier versions of the file block saved this label in the editor's language.
		if (attribute === 'aria-label') return __('File');
		const isFreeText = type === 'string' && !source && !usual && !values;
		return type === 'boolean' || (isFreeText ? 'text' : undefined);
	}
	const dropCaps = ['left', 'right'].map((align) => ({
		attributes: { align, dropCap: true, content: 'A', textColor: 'red' },
	}));
	const writeAll = () => [
		...versions.map(({ label, write }) => ({ label, post: write(createWords(), switchOn) })),
		...getBlockTypes().flatMap(({ name, example, variations = [] }) =>
			[example, ...variations, ...(name === 'core/paragraph' ? dropCaps : [])].map((sample) => ({
				label: name,
				post: serialize(createBlock(name, sample?.attributes)),
			})),
		),
	];
	speak('Elvish', 'rtl');
	const first = writeAll();
	speak('Dwarvish', 'ltr');
	const second = writeAll();
	const differs = (_: unknown, index: number) => first[index]!.post !== second[index]!.post;
	expect(first.filter(differs).map(({ label }) => label)).toEqual(
		expect.arrayContaining(['core/file 1', 'core/paragraph', 'core/search', 'zephra/address 0']),
	);

	const isSound = (block: Block): boolean => block.isValid && block.innerBlocks.every(isSound);
	const findInvalid = (saved: typeof first) =>
		saved.filter(differs).filter(({ post }) => !parse(post).every(isSound));
	const invalid = findInvalid(first);
	speak('Elvish', 'rtl');
	expect([...invalid, ...findInvalid(second)]).toEqual([]);
});
