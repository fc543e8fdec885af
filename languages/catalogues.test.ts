import { readdirSync } from 'node:fs';
import { expect, it } from 'vitest';
import { domain as editor } from './default/translations';
import { getTranslation, getZephraTranslation } from './index';
import { domain as layoutGrid } from './layout-grid/translations';
import { LOCALE_CODES } from './lookup';
import { domain as zephra } from './zephra/translations';
import { domain as reelix } from './zephra-reelix-pkg/translations';

it.each(Object.entries({ default: editor, zephra, 'layout-grid': layoutGrid, 'zephra-reelix-pkg': reelix }))(
	'%s lists every file of its folder',
	(name, { translations }) => {
		const files = readdirSync(new URL(name, import.meta.url)).filter((file) => /^..(-..)?\.json$/.test(file));
		expect(Object.keys(translations).map((code) => `${code}.json`).sort()).toEqual(files.sort());
	},
);

it('gives every key for exactly a known code, and takes nothing from a neighbouring language', () => {
	expect(getZephraTranslation('es-ar')).toMatchObject({ Settings: ['Configuración'], City: [] });
	expect(Object.keys(getZephraTranslation('bo')!).sort()).toEqual([...zephra.keys()].sort());
	expect(getZephraTranslation('de')).toBe(getZephraTranslation('de'));
	expect(['DE', 'en_GB', 'en', 'constructor'].filter((code) => getZephraTranslation(code))).toEqual([]);
	expect(Object.values(getTranslation('is')!)).toEqual(editor.keys().map(() => []));
});

it('writes Arabic, Persian, Hebrew and Urdu from right to left, and no other language', () => {
	const isRightToLeft = (code: string) => getTranslation(code)!['text direction\u0004ltr']![0] === 'rtl';
	expect(LOCALE_CODES.filter(isRightToLeft)).toEqual(['ar', 'fa', 'he', 'ur']);
});
