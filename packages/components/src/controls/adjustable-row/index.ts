export { AdjustableRow } from './adjustable-row';
export { useAnnouncement } from './use-announcement';
