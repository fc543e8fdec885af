import clsx from 'clsx';
import type { CSSProperties, ReactNode, Ref } from 'react';
import type { Picture } from '../picture';
import { type Arrangement, type Row, deal, getMosaicRows, getSquareRows } from './rows';
import { LAYOUT_CIRCLE, MAX_ROUNDED_CORNERS, isSquareishLayout } from './styles';
import type { ColumnWidths } from './widths';

export interface LayoutProps extends Arrangement {
	images: readonly Picture[];
	renderImage: (image: Picture, index: number) => ReactNode;
	/** The widths that the columns of a mosaic are given. */
	getWidths?: (rows: readonly Row[]) => ColumnWidths;
	className?: string;
	roundedCorners?: number;
	style?: CSSProperties;
	/** Gets the element around the rows. */
	galleryRef?: Ref<HTMLDivElement>;
	children?: ReactNode;
}

/** The rows and columns of a gallery, as every version saves them and as a browser edits them. */
export function TiledGalleryLayout(props: LayoutProps): ReactNode {
	const { images, layoutStyle, roundedCorners = 0 } = props;
	const corners = layoutStyle === LAYOUT_CIRCLE ? 0 : Math.min(roundedCorners, MAX_ROUNDED_CORNERS);
	const isSquareish = isSquareishLayout(layoutStyle);
	const rows = isSquareish
		? getSquareRows(images.length, props.columns)
		: getMosaicRows(images, props);
	const widths = isSquareish ? undefined : props.getWidths?.(rows);
	return (
		<div
			className={clsx(props.className, corners > 0 && `has-rounded-corners-${corners}`)}
			style={props.style}
		>
			<div className="tiled-gallery__gallery" {...(props.galleryRef && { ref: props.galleryRef })}>
				{deal(rows, images.map(props.renderImage)).map((row, rowIndex) => (
					<div
						key={rowIndex}
						className={clsx('tiled-gallery__row', isSquareish && `columns-${row.length}`)}
					>
						{row.map((column, index) => {
							const width = widths?.[rowIndex]?.[index];
							const style = width ? { flexBasis: `${width}%` } : undefined;
							return (
								<div key={index} className="tiled-gallery__col" style={style}>
									{column}
								</div>
							);
						})}
					</div>
				))}
			</div>
			{props.children}
		</div>
	);
}
