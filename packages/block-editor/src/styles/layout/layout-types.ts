import { flex } from './flex';
import { grid } from './grid';
import { constrained, flow } from './stacked';
import type { LayoutType } from './types';

const LAYOUT_TYPES: readonly LayoutType[] = [flow, flex, constrained, grid];

/** Returns the layout type with this name. A saved post may name one that doesn't exist. */
export const getLayoutType = (name: string = 'default'): LayoutType | undefined =>
	LAYOUT_TYPES.find((layoutType) => layoutType.name === name);

export const getLayoutTypes = (): readonly LayoutType[] => LAYOUT_TYPES;
