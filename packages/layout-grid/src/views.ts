import { LayoutGridColumnEdit } from './column/edit';
import { LayoutGridEdit } from './grid/edit';

// A phone loads each when it is first drawn.
export const getGridView = () => LayoutGridEdit;
export const getColumnView = () => LayoutGridColumnEdit;
