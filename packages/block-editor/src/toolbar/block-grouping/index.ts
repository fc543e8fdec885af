export { groupBlock, ungroupBlock } from './grouping';
export { UngroupButton } from './ungroup-button';
