export { FontSizePicker } from './font-size-picker';
export { useGradient, withGradient } from './use-gradient';
export { createCustomColorsHOC, withColors } from './with-colors';
export { useSpacingSizes } from './use-presets';
export { useBorderProps, useColorProps } from './use-look-props';
export { withFontSizes } from './with-font-sizes';
