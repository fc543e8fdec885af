export { Button, ButtonView, useSameHandlers } from './button';
export type { ButtonProps } from './button';
