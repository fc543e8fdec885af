export { BlockMover } from './block-mover';
