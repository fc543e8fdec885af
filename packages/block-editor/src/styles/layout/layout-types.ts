/** How a container arranges its inner blocks. */
export interface Layout {
	type?: string;
	orientation?: 'horizontal' | 'vertical';
	alignments?: readonly string[];
	[field: string]: unknown;
}

export interface LayoutType {
	name: string;
	getOrientation(layout: Layout): 'horizontal' | 'vertical';
}

const LAYOUT_TYPES: readonly LayoutType[] = [
	{ name: 'default', getOrientation: () => 'vertical' },
	{ name: 'flex', getOrientation: ({ orientation = 'horizontal' }) => orientation },
	{ name: 'constrained', getOrientation: () => 'vertical' },
	{ name: 'grid', getOrientation: () => 'horizontal' },
];

/** The layout type of that name; a saved post may name one that doesn't exist. */
export const getLayoutType = (name: string = 'default'): LayoutType | undefined =>
	LAYOUT_TYPES.find((layoutType) => layoutType.name === name);

export const getLayoutTypes = (): readonly LayoutType[] => LAYOUT_TYPES;
