export { ComplementaryArea } from './complementary-area';
export { PinnedItems } from './items';
/** @public */
export { PluginContext } from './plugin-context';
export { usePluginContext } from './plugin-context';
