export { StepperCell } from './stepper-cell';
export type { StepperCellProps } from './stepper-cell';
