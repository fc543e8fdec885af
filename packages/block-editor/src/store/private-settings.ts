import { unlock } from '../lock-unlock';
import type { BlockEditorSettings } from './settings';

/** Keys of settings that only this package and the post editor's package can read. */
export const globalStylesDataKey = Symbol('globalStylesDataKey');
export const selectBlockPatternsKey = Symbol('selectBlockPatternsKey');
export const reusableBlocksSelectKey = Symbol('reusableBlocksSelect');

/** Returns the container whose sections the zoom-out mode selects. An empty id stands for the post itself. */
export const getSectionRootClientId = (settings: BlockEditorSettings): string =>
	(unlock(settings) as { sectionRootClientId?: string }).sectionRootClientId ?? '';
