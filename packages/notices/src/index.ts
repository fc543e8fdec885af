export type { Notice, NoticeAction, NoticeOptions, NoticeStatus } from './notice';
export { store } from './store';
