export { UnitControl } from './unit-control';
export type { UnitControlProps } from './unit-control';
