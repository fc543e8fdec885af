export { BlockActionsMenu } from './block-actions-menu';
