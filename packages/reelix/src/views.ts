import { ReelixVideoEdit } from './block/edit';
import { ReelixCoreVideoEdit } from './core-video/edit';

/**
 * The views in which videos are edited. They are returned by functions, so that the phone loads each one when
 * it is first drawn.
 */
export const views = { block: () => ReelixVideoEdit, coreVideo: () => ReelixCoreVideoEdit };
