// The plug-in without its views: enough to read and write posts that hold its blocks.
export { HOSTS } from './hosts';
export { getIconColor, getIconColor as getBlockIconColor } from './icons/color';
export { getBlockIconComponent, getBlockIconProp } from './registration/block-icon';
export { getHostAppNamespace } from './registration/categories';
export {
	registerZephraBlock,
	registerZephraBlockFromMetadata,
} from './registration/register-block';
export { type VideoService, type ZephraState, addZephraHooks, setupZephraEditor } from './set-up';
export { createDebugLog } from './site/debug-log';
export { readGlobal } from './site/globals';
export * from './site/initial-state';
