export { BlockMover } from './block-mover';
export type { BlockMoverProps } from './block-mover';
export { getMoversSetup } from './movers-setup';
