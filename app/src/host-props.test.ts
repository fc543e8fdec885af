import { beforeEach, expect, it, vi } from 'vitest';
import { type HostProps, readHostProps, toEditorProps } from './host-props';

let warnings: string[];

beforeEach(() => {
	warnings = [];
	vi.spyOn(console, 'warn').mockImplementation((message: string) => void warnings.push(message));
});

/**
 * A value for each property that `toEditorProps` takes. The omitted ones are read before the editor is
 * created.
 */
const given: Required<Omit<HostProps, 'translations' | 'zephraState'>> = {
	initialData: '<p>a</p>',
	initialTitle: '',
	initialHtmlModeEnabled: false,
	postType: 'page',
	hostAppNamespace: 'Host',
	featuredImageId: 7,
	capabilities: { mentions: true },
	rawStyles: '{}',
	rawFeatures: '{}',
	galleryWithImageBlocks: false,
	locale: 'de',
};
const defaults = { initialTitle: 'Welcome to Tessaro!', postType: 'post', capabilities: {} };

it.each<[string, Record<string, unknown>, object, number]>([
	[
		'all that there is',
		{ ...given, rootTag: 1, translations: {}, zephraState: {}, surprise: 1 },
		{ ...given, initialData: undefined, initialHtml: '<p>a</p>' },
		0,
	],
	['nothing', { rootTag: 1 }, defaults, 0],
	['nulls', { postType: null, initialData: null, capabilities: null, locale: null }, defaults, 0],
	['a post type without a name', { postType: '' }, defaults, 0],
	['a title of null', { initialTitle: null }, { ...defaults, initialTitle: '' }, 0],
	[
		'values of the wrong kind',
		{
			initialTitle: ['secret'],
			initialData: { secret: 1 },
			initialHtmlModeEnabled: 'false',
			capabilities: 'secret',
			translations: [],
			galleryWithImageBlocks: 0,
		},
		{ ...defaults, initialTitle: '' },
		6,
	],
])('%s from the host', (_, props, expected, complaints) => {
	const editorProps = toEditorProps(readHostProps(props));
	expect(editorProps).toEqual(expected);
	expect(Object.keys(editorProps)).toHaveLength(11);
	expect(warnings).toHaveLength(complaints);
	expect(warnings.join()).not.toContain('secret');
});
