import { readdirSync } from 'node:fs';
import { expect, it } from 'vitest';
import { getZephraTranslation } from './index';
import { domain as layoutGrid } from './layout-grid/translations';
import { domain as zephra } from './zephra/translations';
import { domain as reelix } from './zephra-reelix-pkg/translations';

const marksOf = (text: string) => (text.match(/%(\d\$)?[sd]|<\/?\w+>/g) ?? []).sort().join();

it.each(Object.entries({ zephra, 'layout-grid': layoutGrid, 'zephra-reelix-pkg': reelix }))(
	'%s has only known keys, each with one form that keeps its placeholders and tags',
	(name, { keys, translations }) => {
		const faults = Object.entries(translations).flatMap(([code, load]) =>
			Object.entries(load())
				.filter(([key, [form, more]]) => !keys().includes(key) || !form?.trim() || more !== undefined || marksOf(form) !== marksOf(key))
				.map(([key]) => `${code}: ${key}`),
		);
		expect(faults).toEqual([]);

		const files = readdirSync(new URL(name, import.meta.url)).filter((file) => /^..(-..)?\.json$/.test(file));
		expect(Object.keys(translations).map((code) => `${code}.json`).sort()).toEqual(files.sort());
	},
);

it('gives every key for exactly a known code, and takes nothing from a neighbouring language', () => {
	expect(getZephraTranslation('es-ar')).toMatchObject({ Settings: ['Configuración'], City: [] });
	expect(Object.keys(getZephraTranslation('bo')!)).toEqual(zephra.keys());
	expect(getZephraTranslation('de')).toBe(getZephraTranslation('de'));
	expect(['DE', 'en_GB', 'en', 'constructor'].filter((code) => getZephraTranslation(code))).toEqual([]);
});
