import { store } from '@veltrane/block-editor/store';
import { recoverBlock } from '@veltrane/block-editor/testing';
import * as model from '@veltrane/blocks';
import {
	type Block,
	type BlockAttributeSchema,
	cloneBlock,
	createBlock,
	getBlockType,
	getPossibleBlockTransformations,
	parse,
	pasteHandler,
	rawHandler,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import {
	ELSEWHERE,
	HARMFUL_VALUES,
	SHOWN,
	createHarmfulBlocks,
	hideInPosts,
	writeHarmfulPosts,
} from '@veltrane/blocks/testing/strangers';
import { dispatch, select } from '@veltrane/data';
import { copyWithOverrides } from '@veltrane/patterns/overrides';
import { extendVideoBlock } from '@veltrane/reelix/models';
import { expect, it } from 'vitest';
import { commands } from 'vitest/browser';
import { registerEveryBlock } from './testing';

registerEveryBlock();
extendVideoBlock();

type Value = (typeof HARMFUL_VALUES)[number][1];

/** Copies a block, so that `serialize` writes it from its attributes, as it does after a change. */
const change = (block: Block): Block => ({ ...block, innerBlocks: block.innerBlocks.map(change) });

const isActing = (name: string, value: string) =>
	/^(?:on|srcdoc$)/.test(name) ||
	/^\s*(?:javascript|data):/i.test(value) ||
	(name === 'style' && value.includes('('));

/**
 * Removes from a post what a site removes if it doesn't trust the author. Comments, and so the attributes of
 * blocks, aren't filtered.
 */
function filterAsSites(post: string): string {
	const template = document.createElement('template');
	template.innerHTML = post;
	const { content } = template;
	const forbidden = 'base,embed,form,iframe,input,link,meta,object,script,style,svg';
	for (const element of content.querySelectorAll(forbidden)) element.remove();
	for (const element of content.querySelectorAll('*')) {
		for (const { name, value } of Array.from(element.attributes)) {
			if (isActing(name, value)) element.removeAttribute(name);
		}
	}
	return template.innerHTML;
}

/** Returns values that a settings panel may give an attribute: each allowed value, or one example. */
function choicesOf({ enum: choices, type }: BlockAttributeSchema, current: unknown): unknown[] {
	if (choices) return [...choices];
	if (type === 'boolean') return [!current];
	if (type === 'object') return [{ ...(current as object), color: { text: '#345' } }];
	if (type === 'array') return [];
	return type === 'number' ? [3] : ['3'];
}

/** Returns copies of the block, each with one attribute changed. */
function changeSettings(block: Block): [deed: string, made: Block[]][] {
	const { attributes = {} } = getBlockType(block.name) ?? {};
	const changes = Object.entries(attributes).flatMap(([key, schema]) =>
		choicesOf(schema, block.attributes[key]).map((value) => ({ [key]: value })),
	);
	const copies = changes.map(() => cloneBlock(block));
	dispatch(store).resetBlocks(copies);
	return changes.map((change, index) => {
		const { clientId } = copies[index]!;
		dispatch(store).updateBlockAttributes(clientId, change);
		return [`set ${JSON.stringify(change)}`, [select(store).getBlock(clientId)!]];
	});
}

/** Yields the results of everything that a user can do with a block. */
function* playWith(block: Block): Generator<[deed: string, made: readonly Block[]]> {
	yield ['change', [block]];
	yield ['duplicate', [block, cloneBlock(block)]];
	const html = serialize([block]);
	yield ['copy', pasteHandler({ plainText: html, mode: 'BLOCKS' }) as Block[]];
	yield ['convert', rawHandler({ HTML: html.replace(/<!--.*?-->/gs, '') })];
	if (!block.isValid) yield ['recover', recoverBlock(block)];
	for (const { name } of getPossibleBlockTransformations([block])) {
		yield [`become ${name}`, switchToBlockType(block, name) ?? []];
	}
}

function detach({ name, attributes }: Block): Block[] {
	const shown = createBlock(name, { metadata: { name: 'Greeting' } });
	// The overrides are plain JSON, as in the comment of a saved block.
	return copyWithOverrides([shown], { Greeting: JSON.parse(JSON.stringify(attributes)) });
}

/** Writes classic content with the harmful value in every attribute of its shortcodes. */
function writeShortcodes(value: Value): string {
	const text = String(value).replaceAll('<', '&lt;').replaceAll('"', '&quot;');
	const says = 'src mp4 poster caption alt url link href ids id width align'
		.split(' ')
		.map((name) => `${name}="${text}"`)
		.join(' ');
	return 'audio caption embed gallery video'
		.split(' ')
		.map((tag) => `<p>[${tag} ${says}]<img src="a">[/${tag}]</p>`)
		.join('\n');
}

/**
 * Applies every action to blocks that hold the harmful value. Returns the saved HTML, with the name of the
 * action that led to it. Each result is also saved once more after it was opened and changed again.
 */
function playAll(value: Value): Map<string, string> {
	const saved = new Map<string, string>();
	const save = (deed: string, made: readonly Block[], isOpenedAgain = false) => {
		const text = serialize(made.map(change));
		const html = text.replace(/<!--.*?-->/gs, '');
		if (saved.has(html)) return;
		saved.set(html, deed);
		if (!isOpenedAgain) save(deed, parse(text), true);
	};
	const open = (posts: string[]) => posts.flatMap((post) => parse(filterAsSites(post)));
	const hiding = open(hideInPosts(value, model));
	for (const block of [...open(writeHarmfulPosts(value, model)), ...hiding]) {
		for (const [deed, made] of playWith(block)) save(`${block.name}: ${deed}`, made);
	}
	for (const block of hiding.filter(({ isValid }) => isValid)) {
		for (const [deed, made] of changeSettings(block)) save(`${block.name}: ${deed}`, made);
	}
	for (const block of createHarmfulBlocks(value, model))
		save(`${block.name}: detach`, detach(block));
	save('convert shortcodes', rawHandler({ HTML: writeShortcodes(value) }));
	return saved;
}

/** Whether a page may load this path by itself. Besides pictures, posts show videos. */
const isShown = (path: string) => SHOWN.test(path) || path === '/video';

/**
 * Shows all saved HTML in one page. Returns the scripts that ran and the unexpected paths that the page
 * requested from another host.
 */
async function show(saved: ReadonlyMap<string, string>) {
	const articles = Array.from(
		saved,
		([html, deed]) => `<article title="${deed.replaceAll('"', '&quot;')}">${html}</article>`,
	);
	const end = '<p>The end</p>';
	const [page] = await commands.readPages([`<!doctype html><body>${articles.join('')}${end}`]);
	const asked = new Set<string>();
	for (const { origin, pathname } of page!.asked.map((url) => new URL(url))) {
		if (origin === ELSEWHERE && !isShown(pathname)) asked.add(pathname);
	}
	return { running: page!.ran, asked: [...asked], isWhole: page!.end === end };
}

it.each(HARMFUL_VALUES)('%s does nothing in what is saved', async (_, value) => {
	expect(await show(playAll(value))).toEqual({ running: [], asked: [], isWhole: true });
});
