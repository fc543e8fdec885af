import type { ReactNode } from 'react';
import { View } from 'react-native';

interface BlockGridTileProps {
	numOfColumns: number;
	tileCount: number;
	index: number;
	maxWidth: number;
	children?: ReactNode;
}

/** Returns the width of a tile. The tiles of a row fill it, even in a last row with fewer tiles. */
function getTileWidth({
	numOfColumns,
	tileCount,
	index,
	maxWidth,
}: Omit<BlockGridTileProps, 'children'>): number {
	const lastRow = Math.floor((tileCount - 1) / numOfColumns);
	const isInLastRow = Math.floor(index / numOfColumns) === lastRow;
	return maxWidth / (isInLastRow ? ((tileCount - 1) % numOfColumns) + 1 : numOfColumns);
}

export const BlockGridTile = ({ children, ...place }: BlockGridTileProps): ReactNode => (
	<View style={{ width: getTileWidth(place), overflow: 'visible' }}>{children}</View>
);
