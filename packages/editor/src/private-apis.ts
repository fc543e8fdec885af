import { store as interfaceStore } from '@veltrane/interface';
import { lock } from './lock-unlock';

/**
 * The private interface of this package, for the editor's other packages. The package's entry for browsers
 * adds its views.
 */
export const privateApis = {};

lock(privateApis, { interfaceStore });
