import { setAnnouncer } from '@veltrane/a11y';
import { beforeAll, expect, it } from 'vitest';
import { getActiveFormats } from './active-formats';
import { applyFormat, removeFormat, toggleFormat } from './apply-format';
import { bold, italic, link, marked, registerCommonFormats } from '../testing/marked';
import type { RichTextFormat } from '../value';

beforeAll(registerCommonFormats);

it.each<[string, RichTextFormat, string]>([
	['a[b]c', bold, 'a[<strong>b</strong>]c'],
	['<strong>a[b</strong>c]', bold, '<strong>a[bc]</strong>'],
	// The link has the same depth over the whole range, so that one element holds it.
	['<strong>[a<em>b</em>]</strong>', link('#'), '<strong>[<a href="#">a<em>b</em></a>]</strong>'],
	['[a<em>b</em>]', bold, '[<strong>a<em>b</em></strong>]'],
	['[<a href="#x">a</a>b]c', link('#y'), '[<a href="#y">ab</a>]c'],
	// At a caret, the format changes only the run around the caret.
	['<a href="#x">a</a><a href="#y">b|c</a>', link('#z'), '<a href="#x">a</a><a href="#z">b|c</a>'],
	['<a href="#x">a<em>b|c</em>d</a>', link('#z'), '<a href="#z">a<em>b|c</em>d</a>'],
	['a|b', bold, 'a|b'],
	// A link can't enclose the empty target of another link. It continues after the target, and still changes
	// as one link.
	[
		'[a<a id="x"></a><em><a id="y"></a>b</em>]c',
		link('#'),
		'[<a href="#">a</a><a id="x"></a><em><a id="y"></a></em><a href="#"><em>b</em></a>]c',
	],
	[
		'<a href="#x">a</a><a id="x"></a><a href="#x">b|c</a>',
		link('#z'),
		'<a href="#z">a</a><a id="x"></a><a href="#z">b|c</a>',
	],
])('applies to %s', (before, format, after) => {
	const value = marked(before);
	expect(applyFormat(value, format)).toEqual({ ...marked(after), activeFormats: [format] });
	expect(value).toEqual(marked(before));
});

it.each<[string, string]>([
	['<strong>a[b]c</strong>', '<strong>a</strong>[b]<strong>c</strong>'],
	['[<strong><em>a</em>b</strong>c]', '[<em>a</em>bc]'],
	['<strong>a<em>b|c</em>d</strong> <strong>e</strong>', 'a<em>b|c</em>d <strong>e</strong>'],
	['a|b', 'a|b'],
])('removes from %s', (before, after) => {
	const value = { ...marked(before), activeFormats: [bold, italic] };
	const result = removeFormat(value, 'core/bold');
	expect(result).toEqual({ ...marked(after), activeFormats: [italic] });
	expect(getActiveFormats({ ...result, end: result.start! })).not.toContain(bold);
});

it('toggles by what is active, and says so when the format has a title', () => {
	const said: string[] = [];
	setAnnouncer((message) => said.push(message));
	const plain = marked('a[b]c');
	const applied = toggleFormat(plain, { ...bold, title: 'Bold' });
	const removed = toggleFormat(applied, { ...bold, title: 'Bold' });
	expect(removed).toEqual({ ...plain, activeFormats: [] });
	expect(toggleFormat(toggleFormat(marked('a|b'), bold), bold).activeFormats).toEqual([]);
	expect(said).toEqual(['Bold applied.', 'Bold removed.']);
});
