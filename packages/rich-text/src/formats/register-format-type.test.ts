import { select } from '@veltrane/data';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { create } from '../create';
import { store } from './format-types';
import { toHTMLString } from '../html/to-html-string';
import { registerFormatType, unregisterFormatType } from './register-format-type';

const error = vi.spyOn(console, 'error').mockImplementation(() => {});
const strong = { title: 'Bold', tagName: 'strong', className: null };

beforeEach(() => {
	error.mockClear();
	registerFormatType('core/bold', strong);
	registerFormatType('core/note', {
		title: 'Note',
		tagName: 'sup',
		className: 'note',
		object: true,
	});
});

afterEach(() => {
	for (const { name } of select(store).getFormatTypes()) {
		unregisterFormatType(name);
	}
});

it.each<[string, unknown, object, string]>([
	['a name that is no text', 5, strong, 'Format names must be strings.'],
	[
		'a name without namespace',
		'bold',
		strong,
		'Format names must contain a namespace prefix, include only lowercase alphanumeric characters or dashes, and start with a letter. Example: my-plugin/my-custom-format',
	],
	['a name twice', 'core/bold', strong, 'Format "core/bold" is already registered.'],
	['no tag', 'x/y', { ...strong, tagName: '' }, 'Format tag names must be a string.'],
	[
		'no class',
		'x/y',
		{ ...strong, className: '' },
		'Format class names must be a string, or null to handle bare elements.',
	],
	[
		'a class that is none',
		'x/y',
		{ ...strong, className: '1a' },
		'A class name must begin with a letter, followed by any number of hyphens, underscores, letters, or numbers.',
	],
	[
		'a bare tag twice',
		'x/y',
		strong,
		'Format "core/bold" is already registered to handle bare tag name "strong".',
	],
	[
		'a class twice',
		'x/y',
		{ ...strong, className: 'note' },
		'Format "core/note" is already registered to handle class name "note".',
	],
	['no title', 'x/y', { tagName: 'i', className: null }, 'The format "x/y" must have a title.'],
	[
		'too many keywords',
		'x/y',
		{ ...strong, tagName: 'i', keywords: ['a', 'b', 'c', 'd'] },
		'The format "x/y" can have a maximum of 3 keywords.',
	],
	[
		'a title that is no text',
		'x/y',
		{ ...strong, tagName: 'i', title: 5 },
		'Format titles must be strings.',
	],
])('refuses %s', (_, name, settings, message) => {
	const types = select(store).getFormatTypes();
	expect(registerFormatType(name as string, settings as typeof strong)).toBeUndefined();
	expect(error.mock.calls).toEqual([[message]]);
	expect(select(store).getFormatTypes()).toBe(types);
});

it('keeps the types in their order, with titles that follow the language', () => {
	let title = 'Italic';
	const type = registerFormatType('core/italic', {
		get title() {
			return title;
		},
		tagName: 'em',
		className: null,
		keywords: ['slanted'],
	});
	title = 'Kursiv';
	const { getFormatTypes, getFormatType, getFormatTypeForBareElement, getFormatTypeForClassName } =
		select(store);
	expect(getFormatTypes().map(({ name }) => name)).toEqual([
		'core/bold',
		'core/note',
		'core/italic',
	]);
	expect(getFormatType('core/italic')).toBe(type);
	expect(type?.title).toBe('Kursiv');
	expect(getFormatTypeForBareElement('strong')?.name).toBe('core/bold');
	expect(getFormatTypeForBareElement('sup')).toBeUndefined();
	expect(getFormatTypeForClassName('other note')?.name).toBe('core/note');
});

it('removes a type, whose elements then read as what they are', () => {
	const html = '<strong>a</strong>';
	const value = create({ html });
	expect(unregisterFormatType('core/bold')?.tagName).toBe('strong');
	expect(create({ html }).formats[0]).toEqual([{ type: 'strong' }]);
	expect(toHTMLString({ value })).toBe('a');
	expect(unregisterFormatType('core/bold')).toBeUndefined();
	expect(error.mock.calls).toEqual([['Format core/bold is not registered.']]);
});

it('reads the elements of an object type as objects', () => {
	const html = 'a<sup data-id="7" class="note"><a href="#7">1</a></sup>';
	const value = create({ html });
	expect(value.replacements[1]).toEqual({
		type: 'core/note',
		attributes: { 'data-id': '7' },
		innerHTML: '<a href="#7">1</a>',
	});
	expect(toHTMLString({ value })).toBe(html);
});
