export { store } from './store';

/**
 * Renders nothing: a phone shows everything that can be done with a pattern in the block's own menu.
 *
 * @public
 */
export const ReusableBlocksMenuItems = (): null => null;
