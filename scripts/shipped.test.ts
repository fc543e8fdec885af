import { join } from 'node:path';
import { expect, test } from 'vitest';
import { checkNativePackages, noticesOf, packagesAmong } from './shipped.mjs';
import { root } from './workspaces.mjs';

const packages = packagesAmong(
	[
		'app/index.ts',
		'node_modules/clsx/dist/clsx.js',
		'node_modules/@react-native-community/slider/dist/Slider.js',
		'node_modules/@react-native-community/slider/dist/index.js',
	].map((path) => join(root, path)),
);
const slider = { [packages[0]!.name]: packages[0]!.version };

test('hosts are asked for the bundled native packages, in their versions, and for no others', () => {
	expect(() => checkNativePackages(packages, slider)).not.toThrow();
	expect(() => checkNativePackages(packages, {})).toThrow(/add "@react-native-community\/slider"/);
	expect(() => checkNativePackages(packages, { [packages[0]!.name]: '1.0.0' })).toThrow(/add/);
	expect(() => checkNativePackages(packages, { ...slider, clsx: '2' })).toThrow(/take out "clsx"/);
});

test('each package has its notice, also one that ships no text, and so have the icons', () => {
	const notices = noticesOf(packages).split(/\n-{80}\n\n/);
	expect(notices.pop()).toMatch(/^Simple Icons, CC0/);
	expect(notices.map((text) => text.split(/\s/)[0])).toEqual([packages[0]!.name, 'clsx', 'Fluent']);
	for (const text of notices) expect(text).toMatch(/Copyright[^]+Permission is hereby granted/);
});
