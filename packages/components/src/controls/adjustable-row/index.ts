export { AdjustableRow } from './adjustable-row';
export type { AdjustableRowProps } from './adjustable-row';
export { useAnnouncement } from './use-announcement';
