// Must be imported before the block types are registered, as it adds the attributes of the types' supports.
import '@veltrane/block-editor/supports';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type BlockSettings, announceBlockTypes, unregisterBlockType } from '@veltrane/blocks';
import { select } from '@veltrane/data';
import { addAction, addFilter } from '@veltrane/hooks';
import type { Capabilities } from '@veltrane/host';
import * as column from './column';
import * as grid from './grid';
import { COLUMN, GRID } from './names';

type Edits = Readonly<Record<string, BlockSettings['edit']>>;
type Granting = { capabilities?: Capabilities | null };

/**
 * Registers the grid and its column. Without `edits`, the blocks have no views, and can be read and written
 * but not edited.
 */
export const registerBlock = (edits: Edits = {}): void =>
	announceBlockTypes({ [GRID]: () => grid, [COLUMN]: () => column }, (name) => edits[name]);

/** Adds the hooks that register the grid at every mount. Called once per runtime. */
export function addLayoutGridHooks(edits?: Edits): void {
	addAction(
		'native.post-register-core-blocks',
		'tessaro-mobile-block-experiments',
		({ capabilities }: Granting) => {
			if (capabilities?.layoutGridBlock && !capabilities.onlyCoreBlocks) {
				registerBlock(edits);
			} else {
				// The runtime may have been mounted before for a site that has the grid.
				[GRID, COLUMN].forEach(unregisterBlockType);
			}
		},
	);
	addFilter(
		'native.missing_block_detail',
		'native/missing_block',
		(detail: string | null, name: string) => {
			const { capabilities } = select(blockEditorStore).getSettings();
			return capabilities?.onlyCoreBlocks === true && name === GRID ? null : detail;
		},
	);
}
