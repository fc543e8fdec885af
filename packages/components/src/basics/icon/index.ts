export { Drelvin } from './drelvin';
export { Icon } from './icon';
export type { IconProps, IconSource } from './icon';
export { default as Ortaglyphs } from './ortaglyphs';
