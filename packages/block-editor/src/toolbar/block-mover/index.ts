export { BlockMover } from './block-mover';
export { getMoversSetup } from './movers-setup';
