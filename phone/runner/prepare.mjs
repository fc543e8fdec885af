import { currentScript } from '../../scripts/metro.mjs';
import { platforms } from './project.mjs';
import { yogaScript } from './yoga.mjs';

/** Brings up to date what all files of scenarios share, before they run side by side. */
export async function setup() {
	await Promise.all([...platforms.map((platform) => currentScript(platform)), yogaScript()]);
}
