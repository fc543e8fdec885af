// The plug-in without its views, for reading and writing posts that contain its blocks.
export { HOSTS } from './hosts';
/** @public */
export { getIconColor, getIconColor as getBlockIconColor } from './icons/color';
/** @public */
export { getBlockIconComponent, getBlockIconProp } from './registration/block-icon';
/** @public */
export { getHostAppNamespace } from './registration/categories';
export { registerZephraBlock } from './registration/register-block';
/** @public */
export { registerZephraBlockFromMetadata } from './registration/register-block';
export { type VideoService, type ZephraState, addZephraHooks, setupZephraEditor } from './set-up';
export { createDebugLog } from './site/debug-log';
export { readGlobal } from './site/globals';
export * from './site/initial-state';
