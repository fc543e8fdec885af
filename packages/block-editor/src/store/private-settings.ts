import { unlock } from '../lock-unlock';
import type { BlockEditorSettings } from './settings';

/** Keys of settings entries that only this package and the editor layer can address. */
export const globalStylesDataKey = Symbol('globalStylesDataKey');
export const selectBlockPatternsKey = Symbol('selectBlockPatternsKey');
export const reusableBlocksSelectKey = Symbol('reusableBlocksSelect');

/** The container that zoom-out mode works in; the empty id when it is the post itself. */
export const getSectionRootClientId = (settings: BlockEditorSettings): string =>
	(unlock(settings) as { sectionRootClientId?: string }).sectionRootClientId ?? '';
