export { getColorClassName, getFontSizeClass, getGradientClass } from './class-names';
