export const GRID = 'zephra/layout-grid';
export const COLUMN = 'zephra/layout-grid-column';
