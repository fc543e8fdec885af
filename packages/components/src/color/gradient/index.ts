export { Gradient } from './gradient';
export type { GradientProps } from './gradient';
export {
	DEFAULT_GRADIENT,
	DEFAULT_LINEAR_GRADIENT_ANGLE,
	getGradientAstWithDefault,
	getGradientType,
	gradients,
	isGradient,
	serializeGradient,
	splitList,
} from './gradient-text';
export type { GradientTree, GradientType } from './gradient-text';
