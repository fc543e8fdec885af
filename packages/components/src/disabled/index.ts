export { Disabled } from './disabled';
