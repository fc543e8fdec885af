export * from './collected';
export * from './drawn';
export { Icon } from './icon';
export type { Picture } from './picture';
