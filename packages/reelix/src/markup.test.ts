import { getBlobByURL } from '@veltrane/block-editor/blob-url';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	type Block,
	createBlock,
	findTransform,
	getBlockTypes,
	parse,
	rawHandler,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import { dispatch } from '@veltrane/data';
import { expect, onTestFinished, test } from 'vitest';
import './testing';

const PLAYER = 'https://reelix.example/v/a1B2c3D4';
const USUAL = `${PLAYER}?resizeToParent=true&amp;cover=true&amp;preloadContent=metadata&amp;useAverageColor=true`;

const block = (name: string, comment: string, html: string) =>
	`<!-- vt:${name} ${comment} -->\n${html}\n<!-- /vt:${name} -->`;

function read(post: string): Block {
	const [first] = parse(post);
	expect(first!.isValid).toBe(true);
	return first!;
}

const change = (post: string, changes: object = {}) => {
	const { name, attributes } = read(post);
	return serialize([createBlock(name, { ...attributes, ...changes })]);
};

test('the earlier figure becomes a comment, and keeps what a phone has no controls for', () => {
	const post = block(
		'reelix/video',
		'{"maxWidth":"80%","guid":"a1B2c3D4","align":"wide","style":{"spacing":{}}}',
		`<figure class="vt-block-reelix-video vt-block-zephra-reelix zephra-reelix-player alignwide" style="max-width:80%;margin:auto"><div class="zephra-reelix-player__wrapper">\n${USUAL}\n</div><figcaption>Sea</figcaption></figure>`,
	);
	expect(change(post)).toBe(
		'<!-- vt:reelix/video {"caption":"Sea","maxWidth":"80%","guid":"a1B2c3D4","align":"wide","style":{"spacing":{}}} /-->',
	);
});

test('a hosted video of the core is saved as the address of its player', () => {
	const post = block(
		'video',
		'{"maxWidth":"300px","guid":"a1B2c3D4","reelixClassNames":"r","align":"wide","className":"own"}',
		`<figure class="vt-block-video alignwide own r"><div class="vt-block-embed__wrapper" style="max-width:300px;margin:auto">\n${USUAL}\n</div><figcaption>A <em>b</em></figcaption></figure>`,
	);
	expect(change(post)).toBe(post);
});

test('an ordinary video comes back as it was read, loses nothing when changed, and can become a hosted one', () => {
	const html =
		'<figure class="vt-block-video alignwide" id="film" style="padding-top:2px"><video autoplay loop muted poster="p.jpg" preload="auto" src="a.mp4" playsinline><track src="a.vtt" kind="captions"/></video><figcaption class="vt-element-caption">A <em>b</em></figcaption></figure>';
	const post = block(
		'video',
		'{"id":3,"tracks":[{"src":"a.vtt","kind":"captions"}],"align":"wide","style":{"spacing":{"padding":{"top":"2px"}}}}',
		html,
	);
	expect(serialize([read(post)])).toBe(post);
	expect(change(post)).toContain(html);
	expect(change(change(post))).toBe(change(post));
	expect(change(post, { playsinline: false })).not.toContain(' playsinline');
	expect(read(change(post, { guid: 'a1B2c3D4' })).attributes).toMatchObject({
		anchor: 'film',
		loop: true,
		caption: 'A <em>b</em>',
	});
});

test('a pasted link becomes a video only where nothing is lost by that', () => {
	const paste = (text: string) => rawHandler({ HTML: `<p>${text}</p>` })[0]!;
	expect(serialize([paste(`${PLAYER}?loop=1&hd=1`)])).toBe(
		'<!-- vt:reelix/video {"loop":true,"guid":"a1B2c3D4"} /-->',
	);
	expect(paste(`${PLAYER} is fine`).name).toBe('core/paragraph');
	expect(paste('https://rlx.example/a1B2c3D4').name).toBe('core/embed');

	const { updateSettings } = dispatch(blockEditorStore);
	updateSettings({ allowedBlockTypes: ['core/embed'] });
	onTestFinished(() => void updateSettings({ allowedBlockTypes: true }));
	expect(paste(PLAYER).name).toBe('core/embed');
});

test('dropped files become a video for each film among them, ahead of the blocks of the core', () => {
	const [film, other, text] = ['video/mp4', 'video/webm', 'text/plain'].map(
		(type) => new Blob([], { type }),
	) as [Blob, Blob, Blob];
	// Reads the transforms from the block types, because the phone offers no transforms of files.
	const declared = getBlockTypes().flatMap(({ name, transforms }) =>
		(transforms?.from ?? []).map((each) => ({ ...each, blockName: name })),
	);
	const find = (files: Blob[]) =>
		findTransform(declared, ({ type, isMatch }) => type === 'files' && isMatch?.(files));
	const drop = (...files: Blob[]) =>
		(find(files)!.transform!(files) as Block[]).map(({ name, attributes }) => [
			name,
			getBlobByURL(attributes.src)?.type,
		]);
	expect(drop(film)).toEqual([['reelix/video', 'video/mp4']]);
	expect(drop(film, text, other)).toEqual([film, other].map(({ type }) => ['reelix/video', type]));
	expect(find([text])?.blockName).toBe('core/file');
});

test('an embed of the service becomes a video, and that an embed again', () => {
	const embed = {
		url: PLAYER,
		providerNameSlug: 'reelix',
		className: 'vt-embed-aspect-16-9 vt-has-aspect-ratio extra',
		caption: 'Sea',
	};
	const [video] = switchToBlockType(createBlock('core/embed' as string, embed), 'reelix/video')!;
	expect(video!.attributes).toMatchObject({ guid: 'a1B2c3D4', className: 'extra', caption: 'Sea' });
	const toEmbed = (from: Block) => switchToBlockType(from, 'core/embed')![0]!.attributes;
	expect(toEmbed(video!)).toMatchObject({ url: PLAYER, className: 'extra', type: 'video' });
	const withSource = (src: string) => toEmbed(createBlock('reelix/video', { src })).url;
	expect(['https://a.example/b', 'file:///a.mp4'].map(withSource)).toEqual([
		'https://a.example/b',
		undefined,
	]);
});
