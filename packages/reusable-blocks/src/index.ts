export { store } from './store';

/**
 * A phone offers what can be done with a pattern in the block's own menu: there is nothing to add.
 *
 * @public
 */
export const ReusableBlocksMenuItems = (): null => null;
