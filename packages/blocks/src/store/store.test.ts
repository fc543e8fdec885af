import { dispatch, select } from '@veltrane/data';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { __, resetLocaleData, setLocaleData } from '@veltrane/i18n';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';

import { unlock } from '../lock-unlock';
import { announceBlockTypes, registerBlockType } from '../registration/register-block-type';
import {
	getBlockType,
	getBlockTypes,
	registerBlockStyle,
	registerBlockVariation,
	setDefaultBlockName,
} from '../registration/registry';
import { unregisterAllBlocks } from '../testing';
import { type PrivateDispatch, type PrivateSelect, store } from '.';
import { normalizeIconObject } from './icons';

const blocks = () => select(store);
const privateBlocks = () => unlock<PrivateSelect>(select(store));

beforeEach(() => {
	vi.spyOn(console, 'error').mockImplementation(() => {});
	vi.spyOn(console, 'warn').mockImplementation(() => {});
});

afterEach(() => {
	unregisterAllBlocks();
	vi.restoreAllMocks();
});

describe('registering a block type', () => {
	it('layers defaults, metadata and settings', () => {
		const type = registerBlockType(
			{
				name: 'test/a',
				title: 'A',
				category: 'formatting',
				usesContext: ['x'],
				variations: [{ name: 'v', title: 'V' }, { name: 'w' }],
				script: 'a.js',
			},
			{ usesContext: ['y'], variations: [{ name: 'v', isDefault: true }, { name: 'z' }] },
		);
		expect(type).toMatchObject({
			name: 'test/a',
			category: 'text',
			icon: { src: 'block-default' },
			keywords: [],
			usesContext: ['y'],
			variations: [{ name: 'v', title: 'V', isDefault: true }, { name: 'w' }, { name: 'z' }],
			attributes: { lock: { type: 'object' }, metadata: { type: 'object' } },
		});
		expect(type).not.toHaveProperty('script');
		expect(registerBlockType('test/a', { title: 'B' })).toBeUndefined();
		expect(getBlockType('test/a')).toBe(type);
	});

	it.each(['Core/a', 'core/2d', 'core', 'a/b/c', 'a_b/c', 5 as never])(
		'refuses the name %s without a word',
		(name) => {
			expect(registerBlockType(name, { title: 'A' })).toBeUndefined();
			expect(console.error).not.toHaveBeenCalled();
		},
	);

	it.each([
		[{}, 'The block "test/a" must have a title.'],
		[{ title: '' }, 'The block "test/a" must have a title.'],
		[{ title: 5 }, 'Block titles must be strings.'],
		[{ save: 'a' }, 'The "save" property must be a valid function.'],
		[{ title: 'A', edit: undefined }, 'The "edit" property must be a valid component.'],
		[{ title: 'A', icon: { background: 'red' } }, 'The icon passed is invalid.'],
	])('refuses %o and keeps the settings for later', (settings, message) => {
		expect(registerBlockType('test/a', settings as never)).toBeUndefined();
		expect(vi.mocked(console.error).mock.calls).toEqual([[expect.stringContaining(message)]]);
		expect(privateBlocks().getUnprocessedBlockTypes()['test/a']).toBe(settings);
		expect(registerBlockType('test/a', { title: 'A' })).toMatchObject({ title: 'A' });
	});

	it('refuses what a filter made of a type when that is no record', () => {
		addFilter('blocks.registerBlockType', 'test', () => null);
		expect(registerBlockType('test/a', { title: 'A' })).toBeUndefined();
		removeFilter('blocks.registerBlockType', 'test');
		expect(console.error).toHaveBeenCalledWith('Block settings must be a valid object.');
	});

	it('takes an unknown category away', () => {
		expect(registerBlockType('test/a', { title: 'A', category: 'no' })).not.toHaveProperty(
			'category',
		);
		expect(console.warn).toHaveBeenCalledWith(
			'The block "test/a" is registered with an invalid category "no".',
		);
	});

	it('filters earlier versions as whole types and keeps what is theirs', () => {
		const addAttribute = (settings: { title?: string; attributes: object }) => ({
			...settings,
			attributes: { ...settings.attributes, of: { type: 'string', default: settings.title } },
		});
		addFilter('blocks.registerBlockType', 'test', addAttribute);
		const type = registerBlockType('test/a', {
			title: 'A',
			deprecated: [
				{ attributes: { b: { type: 'string' } }, save: () => null, ...{ title: 'Old' } },
			],
		});
		removeFilter('blocks.registerBlockType', 'test');
		expect(type!.deprecated).toEqual([
			{
				attributes: {
					b: { type: 'string' },
					of: { type: 'string', default: 'Old' },
					lock: { type: 'object' },
					metadata: { type: 'object' },
				},
				save: expect.any(Function),
			},
		]);
	});

	it('registers types whose lists are none, and keeps earlier versions that a filter forgets', () => {
		const odd = { title: 'A', variations: null, deprecated: {} } as never;
		expect(registerBlockType('test/odd', odd)).toMatchObject({ variations: [], deprecated: [] });
		const versions = [null, { migrate: () => ({}) }] as never;
		addFilter('blocks.registerBlockType', 'test', (settings, _name, version) =>
			version ? undefined : settings,
		);
		const type = registerBlockType('test/a', { title: 'A', deprecated: versions });
		removeFilter('blocks.registerBlockType', 'test');
		expect(type!.deprecated).toMatchObject([{ migrate: expect.any(Function) }]);
	});

	it('runs filters again that came late, and keeps what others added', () => {
		registerBlockType('test/a', { title: 'A', styles: [{ name: 'round', label: 'Round' }] });
		registerBlockStyle('test/a', [{ name: 'round', label: 'Other' }, { name: 'thin' }]);
		const styles = [{ name: 'round', label: 'Round', source: 'block' }, { name: 'thin' }];
		expect(blocks().getBlockStyles('test/a')).toEqual(styles);
		addFilter('blocks.registerBlockType', 'test', (type: object) => ({ ...type, title: 'B' }));
		dispatch(store).reapplyBlockTypeFilters();
		removeFilter('blocks.registerBlockType', 'test');
		expect(getBlockType('test/a')).toMatchObject({ title: 'B' });
		expect(blocks().getBlockStyles('test/a')).toEqual(styles);
	});
});

describe('announcing block types', () => {
	const FILTER = 'blocks.registerBlockType';
	const styles = [{ name: 'round', source: 'block' }];
	const getModel = vi.fn((name: string) => ({
		metadata: { name, title: name, styles: [{ name: 'round' }] },
		settings: {},
	}));
	/** Registered styles stay when a block type is removed, so each test needs a block type of its own. */
	const announce = (name: string) => announceBlockTypes({ [name]: () => getModel(name) });

	afterEach(() => {
		removeFilter(FILTER, 'test');
		getModel.mockClear();
	});

	it('makes each once, when somebody asks for it, in the place that it was announced for', () => {
		announce('test/first');
		registerBlockType('test/second', { title: 'B' });
		announce('test/second');
		registerBlockStyle('test/first', { name: 'thin' });
		expect(blocks().getBlockTypeNames()).toEqual(['test/first', 'test/second']);
		expect(getModel).not.toHaveBeenCalled();
		expect(getBlockTypes()).toMatchObject([{ title: 'test/first' }, { title: 'B' }]);
		expect(blocks().getBlockStyles('test/first')).toEqual([...styles, { name: 'thin' }]);
		expect(getModel).toHaveBeenCalledOnce();
	});

	it('makes it later when a filter fails', () => {
		announce('test/failing');
		addFilter(FILTER, 'test', () => {
			throw new Error('Not yet');
		});
		expect(() => getBlockType('test/failing')).toThrow('Not yet');
		removeFilter(FILTER, 'test');
		expect(getBlockType('test/failing')).toMatchObject({ title: 'test/failing' });
	});

	it('shows it to all who ask after a filter that looked for it in vain', async () => {
		announce('test/asked');
		const found = vi.fn<(...lists: unknown[]) => void>();
		addFilter(FILTER, 'test', (type: object, name: string) => {
			found(getBlockTypes(), blocks().getBlockStyles(name));
			return type;
		});
		const type = getBlockType('test/asked');
		expect(found.mock.calls).toEqual([[[], undefined]]);
		await Promise.resolve();
		expect(getBlockTypes()).toEqual([type]);
		expect(blocks().getBlockStyles('test/asked')).toEqual(styles);
	});

	it('makes it once when filters run again before anybody asks', () => {
		announce('test/again');
		const filter = vi.fn((type: object) => type);
		addFilter(FILTER, 'test', filter);
		dispatch(store).reapplyBlockTypeFilters();
		expect(blocks().getBlockStyles('test/again')).toEqual(styles);
		expect(filter).toHaveBeenCalledOnce();
	});

	it('takes it away unseen, and brings it back', () => {
		announce('test/removed');
		dispatch(store).removeBlockTypes('test/removed');
		expect(blocks().getBlockStyles('test/removed')).toBeUndefined();
		announce('test/removed');
		expect(blocks().getBlockStyles('test/removed')).toEqual(styles);
		expect(console.error).not.toHaveBeenCalled();
	});
});

it('knows no block by the name of what every object has', () => {
	expect(['constructor', '__proto__'].map(getBlockType)).toEqual([undefined, undefined]);
});

it('gives block types the texts of another language when they are processed again', () => {
	registerBlockType(
		{
			name: 'test/a',
			textdomain: 'test',
			title: 'A',
			description: 'B',
			keywords: ['C', 'D'],
			styles: [{ name: 'A', label: 'A' }],
		},
		{
			variations: [
				{
					name: 'v',
					get title() {
						return __('A', 'test');
					},
				},
			],
		},
	);
	const texts = () => {
		const { title, description, keywords, ...others } = getBlockType('test/a')!;
		expect(others).not.toHaveProperty('textdomain');
		const style = blocks().getBlockStyles('test/a')![0]!;
		const variation = blocks().getBlockVariations('test/a')![0]!;
		return [title, description, keywords, style.name, style.label, variation.title].join();
	};
	expect(texts()).toBe('A,B,C,D,A,A,A');
	setLocaleData(
		{
			A: ['v'],
			'block title\u0004A': ['t'],
			'block description\u0004B': ['d'],
			'block keyword\u0004C': ['k'],
			'block style label\u0004A': ['s'],
		},
		'test',
	);
	dispatch(store).reapplyBlockTypeFilters();
	expect(texts()).toBe('t,d,k,D,A,s,v');
	resetLocaleData({}, 'test');
});

it('keeps the first metadata of a block and fills two fields in', () => {
	const { addBootstrappedBlockType } = unlock<PrivateDispatch>(dispatch(store));
	addBootstrappedBlockType('test/a', { uses_context: ['x'], parent: null, title: 'A' } as never);
	addBootstrappedBlockType('test/a', { title: 'B', allowedBlocks: ['test/b'] });
	expect(privateBlocks().getBootstrappedBlockType('test/a')).toEqual({
		name: 'test/a',
		title: 'A',
		usesContext: ['x'],
		allowedBlocks: ['test/b'],
	});
	dispatch(store).removeBlockTypes('test/a');
	expect(privateBlocks().getBootstrappedBlockType('test/a')).toBeUndefined();
});

it('forgets a special name with its type', () => {
	registerBlockType('test/a', { title: 'A' });
	registerBlockType('test/b', { title: 'B' });
	setDefaultBlockName('test/a');
	dispatch(store).removeBlockTypes('test/b');
	expect(blocks().getDefaultBlockName()).toBe('test/a');
	dispatch(store).removeBlockTypes('test/a');
	expect(blocks().getDefaultBlockName()).toBeNull();
});

it('finds supports by their path', () => {
	registerBlockType('test/a', {
		title: 'A',
		supports: { color: { link: null, text: false }, inserter: false },
	});
	expect(blocks().getBlockSupport('test/a', 'color.link', 'default')).toBe('default');
	expect(blocks().getBlockSupport('test/a', ['color', 'text'], true)).toBe(false);
	expect(blocks().hasBlockSupport('test/a', 'no.such', true)).toBe(true);
	expect(blocks().hasBlockSupport('test/b', 'inserter')).toBe(false);
});

it('chooses among variations', () => {
	registerBlockType('test/a', {
		title: 'A',
		attributes: { url: { type: 'string' }, box: { type: 'object' } },
		variations: [
			{ name: 'first', attributes: { textAlign: 'left' }, isActive: ['textAlign'] },
			{ name: 'second', attributes: { url: 'x' }, isActive: ['url'], scope: ['transform'] },
			{ name: 'third', attributes: { box: { size: 1 } }, isActive: ['box.size'], isDefault: true },
		],
	});
	registerBlockVariation('test/a', { name: 'fourth', isActive: ({ url }) => url === 'y' });
	const active = (attributes: object) =>
		blocks().getActiveBlockVariation('test/a', attributes)?.name;
	expect(active({ textAlign: 'left' })).toBeUndefined();
	expect(active({ url: 'x' })).toBe('second');
	expect(active({ url: null })).toBeUndefined();
	expect(active({ url: 'y' })).toBe('fourth');
	expect(active({ box: { size: 1 } })).toBe('third');
	expect(blocks().getDefaultBlockVariation('test/a')?.name).toBe('third');
	expect(blocks().getDefaultBlockVariation('test/a', 'transform')?.name).toBe('second');
	expect(blocks().getBlockVariations('test/a', 'block')).toHaveLength(3);
});

it('finds blocks by what somebody types', () => {
	const type = { title: 'cafe menu', keywords: ['food'], category: 'text', description: {} };
	registerBlockType('test/a', type as never);
	const isFound = (term: string) => blocks().isMatchingSearchTerm('test/a', term);
	expect([' Café ', 'FOO', 'tex', '', 'object'].map(isFound)).toEqual([
		true,
		true,
		true,
		true,
		false,
	]);
	expect(blocks().isMatchingSearchTerm('test/b', '')).toBe(false);
});

it('says which styles a block or the root supports', () => {
	registerBlockType('test/a', {
		title: 'A',
		supports: {
			color: { background: false },
			spacing: { blockGap: true },
			typography: { fontSize: true },
		},
	});
	const styles = (name?: string, element?: string): string[] =>
		privateBlocks().getSupportedStyles(name, element);
	expect(styles('test/a')).toEqual(['blockGap', 'color', 'fontSize']);
	expect(styles('test/a', 'heading')).toEqual(['blockGap', 'color']);
	expect(styles('test/b')).toEqual([]);
	expect(styles()).toHaveLength(16);
	expect(styles(undefined, 'link')).toContain('textDecoration');
	expect(styles(undefined, 'h2')).toContain('letterSpacing');
	expect(styles()).toBe(styles());
});

it('changes categories in their place', () => {
	const before = blocks().getCategories();
	dispatch(store).updateCategory('no', { title: 'X' });
	dispatch(store).updateCategory('text', {});
	expect(blocks().getCategories()).toBe(before);
	dispatch(store).updateCategory('media', { title: 'Pictures' });
	expect(blocks().getCategories()[1]).toEqual({ slug: 'media', title: 'Pictures' });
	dispatch(store).setCategories();
	expect(blocks().getCategories()).toEqual([]);
	dispatch(store).setCategories([...before]);
});

it.each([
	['#ffffff', '#191e23'],
	['#000', '#f8f9f9'],
])('finds a readable colour on %s', (background, foreground) => {
	expect(normalizeIconObject({ src: 'a', background })).toMatchObject({ foreground });
	expect(normalizeIconObject({ src: 'a', background, foreground: 'red' })).toMatchObject({
		foreground: 'red',
		shadowColor: expect.stringMatching(/^rgba\(.+, 0\.3\)$/),
	});
});
