import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	getBlockType,
	getBlockVariations,
	getCategories,
	parse,
	registerBlockType,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import { dispatch, select } from '@veltrane/data';
import { store as editPostStore } from '@veltrane/edit-post/store';
import { applyFilters, doAction } from '@veltrane/hooks';
import { beforeEach, expect, it, vi } from 'vitest';
import {
	ZEPHRA_DATA_PATH,
	addZephraHooks,
	getZephraData,
	getZephraExtensionAvailability,
	registerZephraBlock,
} from './models';
import { writeGlobal } from './site/globals';
import { mount } from './testing';

const video = { extendVideoBlock: vi.fn(), registerBlock: vi.fn() };
addZephraHooks({}, video);

const POST = `<!-- vt:zephra/contact-info -->
<div class="vt-block-zephra-contact-info"><!-- vt:zephra/phone {"phone":"12"} -->
<div class="vt-block-zephra-phone"><a href="tel:12">12</a></div>
<!-- /vt:zephra/phone --></div>
<!-- /vt:zephra/contact-info -->

<!-- vt:zephra/paywall /-->

<!-- vt:zephra/tiled-gallery {"ids":[]} /-->`;

function stateOf(slug: string): string {
	const name = `zephra/${slug}`;
	const isHidden = select(editPostStore).getHiddenBlockTypes().includes(name);
	return !getBlockType(name) ? 'absent' : isHidden ? 'hidden' : 'offered';
}

beforeEach(() => {
	writeGlobal(ZEPHRA_DATA_PATH, undefined);
	vi.clearAllMocks();
});

it('gives the embed block the providers that each mount grants', () => {
	const providers = () =>
		getBlockVariations('core/embed')!.map(({ name, patterns }) => (patterns ? name : `(${name})`));
	const all = { facebookEmbed: true, instagramEmbed: true, loomEmbed: true, smartframeEmbed: true };
	doAction('native.pre-render', { capabilities: all });
	registerBlockType('core/embed', {
		title: 'Embed',
		variations: [{ name: 'instagram' }, { name: 'facebook' }, { name: 'other' }],
	});
	expect(providers()).toEqual(['(other)', 'facebook', 'instagram', 'loom', 'smartframe']);
	mount({ capabilities: { facebookEmbed: true, instagramEmbed: 1, loomEmbed: 'true' } });
	expect(providers()).toEqual(['(instagram)', '(other)', 'facebook']);
	mount({ capabilities: { ...all, onlyCoreBlocks: 1 } });
	expect(providers()).toEqual(['(instagram)', '(facebook)', '(other)']);
});

// All cases run in one runtime, so that each mount follows those of the cases above it.
it.each([
	[{ capabilities: { contactInfoBlock: true, tiledGalleryBlock: true } }, 'offered', 'hidden'],
	[{ capabilities: { contactInfoBlock: 1 } }, 'hidden', 'hidden'],
	[{ capabilities: { contactInfoBlock: true, onlyCoreBlocks: 1 } }, 'absent', 'absent'],
	[{ capabilities: { contactInfoBlock: true }, postType: 'page' }, 'offered', 'absent'],
	[{ zephraState: { blogId: 7 } }, 'absent', 'absent'],
	[{}, 'hidden', 'hidden'],
])('sets the blocks up for %j, and a post comes back whole', (props, contactInfo, paywall) => {
	mount(props);
	expect(['contact-info', 'paywall', 'tiled-gallery'].map(stateOf)).toEqual([
		contactInfo,
		paywall,
		'absent',
	]);
	expect(stateOf('phone') === 'absent').toBe(contactInfo === 'absent');
	// All blocks are written anew, as after a change to another block.
	expect(serialize(parse(`${POST}\n\nMore`).slice(0, -1))).toBe(POST);
});

it('writes the state of the site, and registers nothing that the site lacks', () => {
	mount();
	expect(getZephraData()).toMatchObject({
		siteFragment: null,
		tracksUserData: null,
		vtnetBlogId: 1,
	});
	expect(getZephraExtensionAvailability('contact-info')).toEqual({ available: true });
	expect(getZephraExtensionAvailability('tiled-gallery')).toEqual({
		available: false,
		details: [],
		unavailableReason: 'unknown',
	});
	const settings = { title: 'Map' };
	expect(registerZephraBlock('map', settings, [{ name: 'pin', settings }])).toBe(false);
	expect(getBlockType('zephra/pin')).toBeUndefined();
	expect(
		getCategories()
			.slice(6)
			.map(({ slug }) => slug),
	).toEqual(['reusable', 'earn', 'grow']);
});

it('extends the video block even among core blocks alone, but only for an active plug-in', () => {
	mount({ capabilities: { reelixV5Support: true }, zephraState: { isZephraActive: false } });
	expect(video.extendVideoBlock).not.toHaveBeenCalled();
	mount({ capabilities: { reelixV5Support: 1, onlyCoreBlocks: true } });
	expect(video.extendVideoBlock).toHaveBeenCalledOnce();
	expect(video.registerBlock).not.toHaveBeenCalled();
	mount();
	expect(video.registerBlock).toHaveBeenCalledOnce();
});

it.each([
	[true, 'zephra/tiled-gallery', null],
	[true, 'reelix/video', null],
	[true, 'core/table', 'Soon'],
	[1, 'zephra/paywall', 'Soon'],
])('with onlyCoreBlocks %j promises of %s: %j', (onlyCoreBlocks, name, detail) => {
	dispatch(blockEditorStore).updateSettings({ capabilities: { onlyCoreBlocks } as object });
	expect(applyFilters('native.missing_block_detail', 'Soon', name)).toBe(detail);
});

it('turns a paywall into the other dividers and back', () => {
	mount();
	const [more] = switchToBlockType(parse('<!-- vt:zephra/paywall /-->'), 'core/more')!;
	expect(serialize(switchToBlockType(more!, 'zephra/paywall')!)).toBe(
		'<!-- vt:zephra/paywall /-->',
	);
});
