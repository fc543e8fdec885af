import { currentScript } from '../../scripts/metro.mjs';
import { platforms } from './project.mjs';
import { yogaScript } from './yoga.mjs';

/** Builds the bundles and the layout engine once, before the files of scenarios run in parallel. */
export async function setup() {
	await Promise.all([...platforms.map((platform) => currentScript(platform)), yogaScript()]);
}
