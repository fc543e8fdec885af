import type { Block } from '@veltrane/blocks';
import { createContext, useContext } from 'react';
import type { BlockEditingMode } from '../store/state/types';

/** Keys that no block type's own data can collide with. */
export const mayDisplayControlsKey = Symbol('mayDisplayControls');
export const mayDisplayParentControlsKey = Symbol('mayDisplayParentControls');
export const blockEditingModeKey = Symbol('blockEditingMode');
export const blockBindingsKey = Symbol('blockBindings');
export const isPreviewModeKey = Symbol('isPreviewMode');

/** Which block a view stands in, and what of that block may show. */
export interface BlockEditContextValue {
	name: string;
	isSelected: boolean;
	clientId?: string;
	layout?: Readonly<Record<string, unknown>> | null;
	__unstableLayoutClassNames?: string;
	[mayDisplayControlsKey]?: boolean;
	[mayDisplayParentControlsKey]?: boolean;
	[blockEditingModeKey]?: BlockEditingMode;
	[blockBindingsKey]?: Block['attributes'];
	[isPreviewModeKey]?: boolean;
}

/** What views outside any block read. */
export const DEFAULT_BLOCK_EDIT_CONTEXT: BlockEditContextValue = { name: '', isSelected: false };

const BlockEditContext = createContext(DEFAULT_BLOCK_EDIT_CONTEXT);

export const BlockEditContextProvider = BlockEditContext.Provider;

export const useBlockEditContext = (): BlockEditContextValue => useContext(BlockEditContext);
