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

/** A block that is written from its attributes alone, as after a change. */
const change = (block: Block): Block => ({ ...block, innerBlocks: block.innerBlocks.map(change) });

const isActing = (name: string, value: string) =>
	/^(?:on|srcdoc$)/.test(name) ||
	/^\s*(?:javascript|data):/i.test(value) ||
	(name === 'style' && value.includes('('));

/** What a site lets through of a post by somebody whom it doesn't trust. It looks into no comment. */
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

/** What a panel may set: each choice, or one value that stands for all. */
function choicesOf({ enum: choices, type }: BlockAttributeSchema, current: unknown): unknown[] {
	if (choices) return [...choices];
	if (type === 'boolean') return [!current];
	if (type === 'object') return [{ ...(current as object), color: { text: '#345' } }];
	if (type === 'array') return [];
	return type === 'number' ? [3] : ['3'];
}

/** The block after each of its settings was changed once, alone. */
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

/** All that a writer can do with a block. */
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
	// As a comment says it.
	return copyWithOverrides([shown], { Greeting: JSON.parse(JSON.stringify(attributes)) });
}

/** Classic content in which shortcodes say it. */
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

/** What is saved after each deed, and after that was opened and changed again, by the deed. */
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

/** A film stands in posts as such. */
const isShown = (path: string) => SHOWN.test(path) || path === '/video';

/** What runs in a page that holds all that was saved, and what it asks for elsewhere. */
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
