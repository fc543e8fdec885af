export { getGradientColorGroup } from './color-stops';
export { Gradient } from './gradient';
export type { GradientProps } from './gradient';
export {
	DEFAULT_LINEAR_GRADIENT_ANGLE,
	getGradientAstWithDefault,
	getGradientType,
	gradients,
	serializeGradient,
	splitList,
} from './gradient-text';
export type { GradientTree, GradientType } from './gradient-text';
