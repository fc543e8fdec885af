import { join } from 'node:path';
import { root } from './workspaces.mjs';

/** @type {Partial<Record<NodeJS.Platform, string>>} */
const FOLDERS = { darwin: 'osx-bin', win32: 'win64-bin' };
const folder = FOLDERS[process.platform] ?? 'linux64-bin';

/** The path of the compiler that turns a script into byte code for a phone's engine. */
export const hermesCompiler = join(root, 'node_modules/hermes-compiler/hermesc', folder, 'hermesc');

/** The path of the program that runs a script on this computer with a phone's engine. */
export const hermes = join(root, 'node_modules/hermes-engine-cli', folder, 'hermes');
