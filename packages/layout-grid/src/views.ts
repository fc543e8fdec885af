import { LayoutGridColumnEdit } from './column/edit';
import { LayoutGridEdit } from './grid/edit';

// The views are returned by functions, so that the phone loads each one when it is first drawn.
export const getGridView = () => LayoutGridEdit;
export const getColumnView = () => LayoutGridColumnEdit;
