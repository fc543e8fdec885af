import { expect, it } from 'vitest';
import { getLayouts, readPostContent } from './layouts';

const content = (layout: object) => ({
	name: 'core/post-content',
	attributes: { layout },
	innerBlocks: [],
});
const inGroup = (block: object) => ({ name: 'core/group', attributes: {}, innerBlocks: [block] });
const kept = (json: string) => ({
	name: 'core/missing',
	attributes: {
		originalName: 'core/post-content',
		originalContent: `<!-- vt:post-content ${json} /-->`,
	},
	innerBlocks: [],
});
const post = { isPostAlone: true, themeSupportsLayout: true, hasPostContentSetting: true };

// The expected widths are those of `fallback`, `ofPostContent`, `blockList` and `postEditor`.
it.each([
	[
		{ hasPostContentSetting: false },
		[content({ contentSize: '300px' })],
		'640px 300px 640px 640px',
	],
	[
		{},
		[inGroup(kept('{"layout":{"contentSize":"300px"}}')), content({})],
		'640px 300px 300px 300px',
	],
	[{}, [kept('{"layout":{"contentSize":"300px"}')], '640px default default default'],
	[{}, [inGroup(content({}))], '640px default default 640px'],
	[{}, [content({})], '640px default default default'],
	[{}, undefined, '640px 500px 500px 500px'],
	[{ isPostAlone: false }, [content({ inherit: true })], 'default 640px 640px 640px'],
	[{ themeSupportsLayout: false }, [], 'default default default default'],
])('derives the layouts by mode, theme and template (%#)', (surroundings, blocks, expected) => {
	const layouts = getLayouts({
		...post,
		...surroundings,
		themeLayout: { contentSize: '640px' },
		postContent: readPostContent({ blocks }, { layout: { contentSize: '500px' } }),
	});
	const widths = Object.values(layouts).map(({ type, contentSize }) =>
		type === 'constrained' ? contentSize : type,
	);
	expect(widths.join(' ')).toBe(expected);
});
