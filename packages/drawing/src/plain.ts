// Replaces the drawing elements in plain Node, where nothing is drawn: models of blocks contain icons, and
// must load there too.
export const SVG = 'svg';
export const Path = 'path';
export const Circle = 'circle';
export const G = 'g';
export const Polygon = 'polygon';
export const Rect = 'rect';
export const SvgXml = 'svg';
