import { beforeAll, expect, it } from 'vitest';
import { getActiveFormat, getActiveFormats, getActiveObject } from './active-formats';
import { bold, italic, link, marked, registerCommonFormats } from '../testing/marked';
import type { FormatList } from '../value';

beforeAll(registerCommonFormats);

const fallback: FormatList = [];

it.each<[string, FormatList]>([
	['no selection', fallback],
	['<strong>ab|cd</strong>', [bold]],
	['<strong>ab</strong>|cd', fallback],
	['ab|<strong>cd</strong>', fallback],
	['|<strong>ab</strong>', fallback],
	['<strong>a<em>b</em>|c</strong>', [bold]],
	['<strong>a</strong>|<em>b</em>', [italic]],
	['<strong>[a<em>b</em>]</strong>', [bold]],
	['<strong><em>[a</em></strong><em><strong>b]</strong></em>', [bold, italic]],
	['[<strong>a</strong>b<strong>c</strong>]', fallback],
	['<a href="#x">[a</a><a href="#y">b]</a>', fallback],
])('%s', (html, expected) => {
	const active = getActiveFormats(marked(html), fallback);
	expect(active).toEqual(expected);
	expect(active === fallback).toBe(expected === fallback);
});

it('takes what was chosen at the caret before its neighbours', () => {
	const value = { ...marked('<strong>a|b</strong>'), activeFormats: [italic] };
	expect(getActiveFormats(value)).toEqual([italic]);
	expect(getActiveFormat(value, 'core/bold')).toBeUndefined();
	expect(getActiveFormats({ ...value, activeFormats: [] })).toEqual([]);
});

it('finds the format with its attributes, and the object that is selected alone', () => {
	expect(getActiveFormat(marked('<a href="#x">a|b</a>'), 'core/link')).toEqual(link('#x'));
	const image = { type: 'img', attributes: { src: 'a.png' } };
	expect(getActiveObject(marked('a[<img src="a.png">]b'))).toEqual(image);
	expect(getActiveObject(marked('a[<img src="a.png">b]'))).toBeUndefined();
	expect(getActiveObject(marked('a|<img src="a.png">'))).toBeUndefined();
});
