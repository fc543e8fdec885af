/*
 * Prepares the editor as a side effect of the import, so that tests can create the registered
 * blocks.
 */
import { registerBlockModels } from '@veltrane/block-library/models';
import { setupZephraEditor } from '@veltrane/zephra/models';
import { registerReelixVideoBlock } from './block';
import { extendVideoBlock } from './core-video';

setupZephraEditor({ isZephraActive: true });
registerBlockModels();
extendVideoBlock();
registerReelixVideoBlock();
