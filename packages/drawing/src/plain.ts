// What the pictures of blocks are made of where nothing is drawn: models of blocks load in plain Node.
export const SVG = 'svg';
export const Path = 'path';
export const Circle = 'circle';
export const G = 'g';
export const Polygon = 'polygon';
export const Rect = 'rect';
export const SvgXml = 'svg';
