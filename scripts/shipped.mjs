import { existsSync, readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './workspaces.mjs';

/**
 * @typedef {object} Package a package of the registry that has code in a bundle
 * @property {string} folder
 * @property {string} name
 * @property {string} version
 * @property {string} [license]
 * @property {string | { name: string }} [author]
 */

/** @param {string} folder */
const manifestOf = (folder) => JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));

/**
 * @param {string[]} sources the files of a bundle
 * @returns {Package[]}
 */
export function packagesAmong(sources) {
	const FOLDER = /^.*node_modules[\\/](@[^\\/]+[\\/])?[^\\/]+/;
	const folders = new Set(sources.flatMap((path) => FOLDER.exec(path)?.[0] ?? []));
	return [...folders]
		.map((folder) => ({ ...manifestOf(folder), folder }))
		.sort((a, b) => a.name.localeCompare(b.name));
}

/** @param {Package} one */
const isForHosts = ({ folder, name }) =>
	name === 'react' || name === 'react-native' || existsSync(join(folder, 'android'));

/**
 * Throws unless the project's `dependencies` are exactly the packages that a host must bring: React Native,
 * and the bundled packages with native code. Developers of hosts read that list, and so does React Native's
 * autolinking.
 *
 * @param {Package[]} packages
 * @param {Record<string, string>} named
 */
export function checkNativePackages(packages, named = manifestOf(root).dependencies) {
	const needed = packages.filter(isForHosts);
	const faults = [
		...needed
			.filter(({ name, version }) => named[name] !== version)
			.map(({ name, version }) => `add "${name}": "${version}", which hosts must link`),
		...Object.keys(named)
			.filter((name) => !needed.some((one) => one.name === name))
			.map((name) => `take out "${name}", which hosts don't need`),
	];
	if (faults.length > 0) throw new Error(`The dependencies in package.json: ${faults.join('; ')}.`);
}

/**
 * Returns the terms of the MIT licence without a copyright line, for packages that name this licence but
 * don't include its text.
 */
function mitTerms() {
	const text = readFileSync(join(root, 'node_modules/react/LICENSE'), 'utf8');
	return text.slice(text.indexOf('Permission is'));
}

/** @param {Package} one */
function licenceOf({ folder, name, license, author }) {
	const files = readdirSync(folder).filter((file) => /^(licen[cs]e|copying|notice)/i.test(file));
	if (files.length > 0)
		return files.map((file) => readFileSync(join(folder, file), 'utf8')).join('\n');
	// These packages are parts of React Native, whose main package has the licence text.
	if (/^(@react-native\/|metro-)/.test(name)) {
		return readFileSync(join(root, 'node_modules/react-native/LICENSE'), 'utf8');
	}
	if (license !== 'MIT') throw new Error(`${name} is bundled, and has no text of its licence.`);
	const holder = (typeof author === 'string' ? author : author?.name) ?? `the authors of ${name}`;
	return `MIT License\n\nCopyright (c) ${holder}\n\n${mitTerms()}`;
}

/**
 * Returns the notice for the icons, which were copied into the sources. The comment at the top of their file
 * names the owner.
 */
function noticeOfIcons() {
	const source = readFileSync(join(root, 'packages/icons/src/collected.ts'), 'utf8');
	const [, set, copyright] =
		/^\/\/ .* from (.+)\.\r?\n\/\/ (Copyright .+ MIT .+)/.exec(source) ?? [];
	if (!set) throw new Error("The icons don't tell whose they are.");
	return `${set}\n\n${copyright}\n\n${mitTerms()}`;
}

/**
 * Returns the notice for the logos of services. Their terms don't require one, but the comment at the top of
 * their file names the source.
 */
function noticeOfMarks() {
	const source = readFileSync(join(root, 'packages/icons/src/marks/collected.ts'), 'utf8');
	const [, set, terms] = /^\/\/ .* from (.+)\r?\n\/\/ (.+)/.exec(source) ?? [];
	if (!set) throw new Error("The marks don't tell whose they are.");
	return `${set}\n\n${terms}`;
}

/**
 * Returns the licence notices that an app must show if its bundle contains these packages.
 *
 * @param {Package[]} packages
 */
export function noticesOf(packages) {
	const notices = packages.map((one) => `${one.name} ${one.version}\n\n${licenceOf(one)}`);
	return `${[...notices, noticeOfIcons(), noticeOfMarks()].map((text) => text.trim()).join(`\n\n${'-'.repeat(80)}\n\n`)}\n`;
}
