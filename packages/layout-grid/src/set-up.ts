// Types gain what they support when they are registered.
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

/** Registers the grid and its column; views make them editable. */
export const registerBlock = (edits: Edits = {}): void =>
	announceBlockTypes({ [GRID]: () => grid, [COLUMN]: () => column }, (name) => edits[name]);

/** Adds the grid's handlers. Called once in the life of the runtime; they run at every mount. */
export function addLayoutGridHooks(edits?: Edits): void {
	addAction(
		'native.post-register-core-blocks',
		'tessaro-mobile-block-experiments',
		({ capabilities }: Granting) => {
			if (capabilities?.layoutGridBlock && !capabilities.onlyCoreBlocks) {
				registerBlock(edits);
			} else {
				// An earlier mount may have been for another site.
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
