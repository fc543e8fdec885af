export { colors } from './colors';
export type { Colors } from './colors';
export { createStyles, useColors } from './create-styles';
export { fromLeft } from './from-left';
export { fontSize, HAIRLINE, MONOSPACE, radius, SERIF, spacing, TOUCH_TARGET } from './metrics';
export { motion } from './motion';
