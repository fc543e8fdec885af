export { ColorPalette } from './color-palette';
export type { ColorPaletteProps, PaletteColor, PaletteGradient } from './color-palette';
