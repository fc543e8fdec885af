import { clsx } from 'clsx';
import type { CSSProperties, ReactNode, Ref } from 'react';
import type { Picture } from '../picture';
import { type Arrangement, type Row, deal, getMosaicRows, getSquareRows } from './rows';
import { LAYOUT_CIRCLE, MAX_ROUNDED_CORNERS, isSquareishLayout } from './styles';
import type { ColumnWidths } from './widths';

export interface LayoutProps extends Arrangement {
	images: readonly Picture[];
	renderImage: (image: Picture, index: number) => ReactNode;
	/** Returns the widths for the columns of a mosaic. */
	getWidths?: (rows: readonly Row[]) => ColumnWidths;
	className?: string;
	roundedCorners?: number;
	style?: CSSProperties;
	/** A reference to the element around the rows of a mosaic. */
	galleryRef?: Ref<HTMLDivElement>;
	children?: ReactNode;
}

/** Returns how round the corners of a gallery's pictures are, from 0 to `MAX_ROUNDED_CORNERS`. */
export const getCorners = ({
	layoutStyle,
	roundedCorners = 0,
}: Pick<LayoutProps, 'layoutStyle' | 'roundedCorners'>): number =>
	layoutStyle === LAYOUT_CIRCLE ? 0 : Math.min(roundedCorners, MAX_ROUNDED_CORNERS);

/** The rows and columns of a gallery, both in the markup of every version and in the browser's editor. */
export function TiledGalleryLayout(props: LayoutProps): ReactNode {
	const corners = getCorners(props);
	const Tiles = isSquareishLayout(props.layoutStyle) ? TiledGallerySquare : TiledGalleryMosaic;
	return (
		<div
			className={clsx(props.className, corners > 0 && `has-rounded-corners-${corners}`)}
			style={props.style}
		>
			<Tiles {...props} renderedImages={props.images.map(props.renderImage)} />
			{props.children}
		</div>
	);
}

type TilesProps = LayoutProps & { renderedImages: readonly ReactNode[] };

function TiledGalleryMosaic(props: TilesProps): ReactNode {
	const rows = getMosaicRows(props.images, props);
	const widths = props.getWidths?.(rows);
	return (
		<TiledGalleryContainer galleryRef={props.galleryRef}>
			{deal(rows, props.renderedImages).map((columns, row) => (
				<TiledGalleryRow key={row} columns={columns} widths={widths?.[row]} />
			))}
		</TiledGalleryContainer>
	);
}

const TiledGallerySquare = ({ columns, renderedImages }: TilesProps): ReactNode => (
	<TiledGalleryContainer>
		{deal(getSquareRows(renderedImages.length, columns), renderedImages).map((tiles, row) => (
			<TiledGalleryRow key={row} columns={tiles} className={`columns-${tiles.length}`} />
		))}
	</TiledGalleryContainer>
);

const TiledGalleryContainer = ({
	galleryRef,
	children,
}: Pick<LayoutProps, 'galleryRef' | 'children'>): ReactNode => (
	<div className="tiled-gallery__gallery" {...(galleryRef && { ref: galleryRef })}>
		{children}
	</div>
);

interface RowProps {
	columns: readonly ReactNode[];
	widths?: ColumnWidths[number];
	className?: string;
}

const TiledGalleryRow = ({ columns, widths, className }: RowProps): ReactNode => (
	<div className={clsx('tiled-gallery__row', className)}>
		{columns.map((images, index) => (
			<TiledGalleryColumn key={index} width={widths?.[index]}>
				{images}
			</TiledGalleryColumn>
		))}
	</div>
);

const TiledGalleryColumn = (props: { width?: string | number; children: ReactNode }): ReactNode => (
	<div
		className="tiled-gallery__col"
		style={props.width ? { flexBasis: `${props.width}%` } : undefined}
	>
		{props.children}
	</div>
);
