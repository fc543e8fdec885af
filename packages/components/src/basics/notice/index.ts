export { Notice } from './notice';
export type { NoticeProps } from './notice';
export { NoticeList } from './notice-list';
export type { NoticeListProps } from './notice-list';
