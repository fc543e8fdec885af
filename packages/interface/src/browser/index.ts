export { ComplementaryArea } from './complementary-area';
export { PinnedItems } from './items';
export { usePluginContext } from './plugin-context';
