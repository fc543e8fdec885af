import { lock } from './lock-unlock';
import { kebabCase } from './basics/strings';

/** The functions that only the editor's own packages may use: `kebabCase`. */
export const privateApis = {};
lock(privateApis, { kebabCase });
