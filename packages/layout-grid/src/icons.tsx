import { Path, SVG, type SVGProps } from '@veltrane/drawing';
import type { ReactNode } from 'react';

type Pane = [left: number, width: number];

const cutOut = (panes: readonly Pane[], top: number, height: number) =>
	panes.map(([left, width]) => `M${left} ${top}h${width}v${height}h${-width}z`).join('');

const FRAME = 'M6 6h13a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V8a2 2 0 0 1 2-2z';

const framed = (...panes: Pane[]) =>
	function FramedIcon({ size = 24, ...props }: SVGProps & { size?: number }): ReactNode {
		return (
			<SVG width={size} height={size} viewBox="0 0 24 24" {...props}>
				<Path fillRule="evenodd" d={FRAME + cutOut(panes, 7.5, 10)} />
			</SVG>
		);
	};

export const GridIcon = framed([5.5, 6], [13, 2.5], [17, 2.5]);
export const GridColumnIcon = framed([5.5, 6], [17, 2.5]);

const PANES: Readonly<Record<number, readonly Pane[]>> = {
	2: [
		[9, 14],
		[25, 14],
	],
	3: [
		[9, 9],
		[20, 8],
		[30, 9],
	],
	4: [
		[9, 6],
		[17, 6],
		[25, 6],
		[33, 6],
	],
};

export const GridVariationIcon = ({
	columns = 1,
	...props
}: SVGProps & { columns?: number }): ReactNode => (
	<SVG width={48} height={48} viewBox="0 0 48 48" {...props}>
		<Path fillRule="evenodd" d={`M7 12h34v24H7z${cutOut(PANES[columns] ?? [[9, 30]], 14, 20)}`} />
	</SVG>
);
