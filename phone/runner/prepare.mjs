import { currentScript } from '../../scripts/metro.mjs';
import { platforms } from './project.mjs';
import { byteCodeOf } from './run.mjs';

/** Builds and compiles the bundles once, before the files of scenarios run in parallel. */
export async function setup() {
	await Promise.all(platforms.map(async (name) => byteCodeOf(await currentScript(name))));
}
