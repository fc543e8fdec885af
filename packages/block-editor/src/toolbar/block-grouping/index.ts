export { useConvertToGroupButtonProps, useConvertToGroupButtons } from './convert-to-group-buttons';
export { getGroupingOptions } from './grouping';
export { UngroupButton } from './ungroup-button';
