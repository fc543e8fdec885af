import { lock, unlock } from '../../lock-unlock';
import { privateApis as ofPhones } from '../../private-apis';
import * as globalStyles from './directory';

/** The private interface of the package, including the parts that only exist in a browser. */
export const privateApis = {};

export type BrowserApis = typeof globalStyles;

lock(privateApis, { ...unlock<object>(ofPhones), ...globalStyles });
