export { Cell } from './cell';
export type { CellProps } from './cell';
export { Chevron } from './chevron';
export { LockIcon } from './lock-icon';
export { useCellStyles } from './styles';
