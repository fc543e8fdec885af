import { join } from 'node:path';
import { root } from './workspaces.mjs';

/** @type {Partial<Record<NodeJS.Platform, string>>} */
const FOLDERS = { darwin: 'osx-bin', win32: 'win64-bin' };
const folder = FOLDERS[process.platform] ?? 'linux64-bin';

/** Turns a script into byte code of the engine that phones run. */
export const hermesCompiler = join(root, 'node_modules/hermes-compiler/hermesc', folder, 'hermesc');

/** Runs a script on the computer with a phone's engine. */
export const hermes = join(root, 'node_modules/hermes-engine-cli', folder, 'hermes');
