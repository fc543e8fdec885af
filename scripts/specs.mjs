import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { root } from './workspaces.mjs';

/** @typedef {import('./metro.mjs').Platform} Platform */

const load = createRequire(import.meta.url);
const { TypeScriptParser } = load('@react-native/codegen/lib/parsers/typescript/parser.js');

const FOLDER = join(root, 'platform/host/src/specs');
const BRIDGE = 'NativeTessaroBridge.ts';
const MARQUET = 'MarquetNativeComponent.ts';
const SPECS = [BRIDGE, MARQUET];

/**
 * Files that hosts get with the specs: the types that the specs import, which the host's compiler needs
 * although codegen doesn't, and texts for the host's tests.
 */
const BESIDE = ['view-props.ts', 'marquet-texts.json'];

/** The kinds of native code that codegen generates for the project of a host. */
const GENERATORS = {
	ios: ['modulesIOS', 'componentsIOS'],
	android: ['modulesAndroid', 'componentsAndroid'],
};

/**
 * Returns a spec without the lines that are marked for the other platform.
 *
 * @param {string} name
 * @param {Platform} platform
 */
function edition(name, platform) {
	const other = platform === 'ios' ? /^.*\/\/ Android only\r?\n/gm : /^.*\/\/ iOS only\r?\n/gm;
	return readFileSync(join(FOLDER, name), 'utf8').replace(other, '');
}

/**
 * @param {string} name
 * @param {Platform} platform
 */
const modulesOf = (name, platform) =>
	new TypeScriptParser().parseString(edition(name, platform), name).modules;

/**
 * Returns the methods of the host's native module, each with the argument types as codegen names them.
 *
 * @param {Platform} platform
 * @returns {Record<string, string[]>}
 */
export function bridgeMethods(platform) {
	/** @type {{ name: string, typeAnnotation: { params: { typeAnnotation: { type: string } }[] } }[]} */
	const methods = modulesOf(BRIDGE, platform).NativeTessaroBridge.spec.methods;
	return Object.fromEntries(
		methods.map(({ name, typeAnnotation: { params } }) => [
			name,
			params.map(({ typeAnnotation }) => typeAnnotation.type),
		]),
	);
}

/**
 * Returns the properties of the host's rich-text view as codegen describes them.
 *
 * @param {Platform} platform
 * @returns {import('../phone/src/runtime/setup.ts').SpecProperty[]}
 */
export const marquetProperties = (platform) =>
	modulesOf(MARQUET, platform).Marquet.components.Marquet.props;

/**
 * Returns the events of the host's rich-text view, each with the names of its data in the order of the spec.
 *
 * @returns {Record<string, string[]>}
 */
export function marquetEvents() {
	/** @type {{ name: string, typeAnnotation: { argument?: { properties: { name: string }[] } } }[]} */
	const events = modulesOf(MARQUET, 'ios').Marquet.components.Marquet.events;
	return Object.fromEntries(
		events.map(({ name, typeAnnotation: { argument } }) => [
			name,
			(argument?.properties ?? []).map((property) => property.name),
		]),
	);
}

/**
 * Writes a platform's edition of the specs to the subfolder `specs/`, and the native code that React Native's
 * codegen generates from them to `generated/`. Throws if codegen rejects the specs.
 *
 * @param {Platform} platform
 * @param {string} folder
 */
export function writeSpecs(platform, folder) {
	mkdirSync(join(folder, 'specs'), { recursive: true });
	for (const name of [...SPECS, ...BESIDE]) {
		writeFileSync(join(folder, 'specs', name), edition(name, platform));
	}
	load('@react-native/codegen/lib/generators/RNCodegen.js').generate(
		{
			libraryName: 'TessaroSpec',
			packageName: 'com.veltrane.tessaro',
			schema: { modules: Object.assign({}, ...SPECS.map((name) => modulesOf(name, platform))) },
			outputDirectory: join(folder, 'generated'),
			assumeNonnull: platform === 'ios',
		},
		{ generators: GENERATORS[platform] },
	);
}
