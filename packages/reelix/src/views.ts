import { ReelixVideoEdit } from './block/edit';
import { ReelixCoreVideoEdit } from './core-video/edit';

/** The views in which videos are edited. A phone loads each when it is first drawn. */
export const views = { block: () => ReelixVideoEdit, coreVideo: () => ReelixCoreVideoEdit };
