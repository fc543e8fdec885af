import type { Block } from '@veltrane/blocks';
import { createContext, useContext } from 'react';
import type { BlockEditingMode } from '../store/state/types';

/**
 * The keys of private values in the block's context. They are symbols, so that they can't collide with the
 * data of any block type.
 */
export const mayDisplayControlsKey = Symbol('mayDisplayControls');
export const mayDisplayParentControlsKey = Symbol('mayDisplayParentControls');
export const blockEditingModeKey = Symbol('blockEditingMode');
export const blockBindingsKey = Symbol('blockBindings');
export const isPreviewModeKey = Symbol('isPreviewMode');

/** Describes the block that a view belongs to, and which of the block's controls may be shown. */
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

/** The context of views outside of any block. */
export const DEFAULT_BLOCK_EDIT_CONTEXT: BlockEditContextValue = { name: '', isSelected: false };

const BlockEditContext = createContext(DEFAULT_BLOCK_EDIT_CONTEXT);

export const BlockEditContextProvider = BlockEditContext.Provider;

export const useBlockEditContext = (): BlockEditContextValue => useContext(BlockEditContext);
