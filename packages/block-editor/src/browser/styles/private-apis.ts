import { lock, unlock } from '../../lock-unlock';
import { privateApis as ofPhones } from '../../private-apis';
import * as globalStyles from './directory';

/** The package's private interface, with what only a browser has of it. */
export const privateApis = {};

export type BrowserApis = typeof globalStyles;

lock(privateApis, { ...unlock<object>(ofPhones), ...globalStyles });
