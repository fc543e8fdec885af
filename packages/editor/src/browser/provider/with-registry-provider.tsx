import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { withSubRegistry } from '@veltrane/data/react';
import { store as editorStore } from '../store';

/** Lets an editor work on stores of its own for its post and its blocks, unless `useSubRegistry` is false. */
export const withRegistryProvider = withSubRegistry([blockEditorStore, editorStore]);
