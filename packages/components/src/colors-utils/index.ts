export { colorsUtils } from './colors-utils';
