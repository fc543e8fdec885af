export { ComplementaryAreaMoreMenuItem } from './area-toggle';
export { ComplementaryArea } from './complementary-area';
export { ActionItem, PinnedItems } from './items';
export { PluginContext, usePluginContext } from './plugin-context';
