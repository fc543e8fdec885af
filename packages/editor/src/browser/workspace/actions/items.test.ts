import { expect, it } from 'vitest';
import { getCopiedFields, isRenamable } from './items';
import { getCleanTemplatePartSlug, getUniqueTemplatePartTitle } from './template-part-names';

it.each([[{ raw: 'Words' }], ['Words'], [() => 'Words']])(
	'copies content and excerpt that are held as %o',
	(field) => {
		expect(getCopiedFields({ content: field, excerpt: field })).toMatchObject({
			content: 'Words',
			excerpt: 'Words',
		});
	},
);

it.each([
	[{ type: 'post' }, true],
	[{ type: 'post', status: 'trash' }, false],
	[{ type: 'pattern' }, false],
	[{ type: 'vt_template', source: 'custom', is_custom: true }, true],
	[{ type: 'vt_template', source: 'custom', is_custom: true, has_theme_file: true }, false],
	[{ type: 'vt_template_part', isCustom: true, templatePart: { has_theme_file: true } }, false],
])('tells whether %o can be renamed', (item, can) => expect(isRenamable(item)).toBe(can));

it('names a new template part apart from the others', () => {
	const parts = ['Header', 'header 2', 'Q&amp;A'].map((rendered) => ({ title: { rendered } }));
	const unique = (title: string) => getUniqueTemplatePartTitle(title, parts);
	expect(['HEADER', 'Footer', 'Q&A'].map(unique)).toEqual(['HEADER 3', 'Footer', 'Q&A 2']);
	expect(['My Header 3', '頭 — !'].map(getCleanTemplatePartSlug)).toEqual([
		'my-header-3',
		'vt-custom-part',
	]);
});
