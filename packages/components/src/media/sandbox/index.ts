export { SandBox } from './sand-box';
export type { SandBoxProps } from './sand-box';
