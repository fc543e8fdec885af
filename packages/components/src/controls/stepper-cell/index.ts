export { StepperCell } from './stepper-cell';
