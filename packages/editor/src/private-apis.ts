import { store as interfaceStore } from '@veltrane/interface';
import { lock } from './lock-unlock';

/** What the editor's other packages may use of this one; the entry for browsers adds its views. */
export const privateApis = {};

lock(privateApis, { interfaceStore });
