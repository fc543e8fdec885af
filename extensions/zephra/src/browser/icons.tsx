import { Path, SVG } from '@veltrane/drawing';

const drawing = (viewBox: string, outline: string, size?: number) => (
	<SVG viewBox={viewBox} width={size} height={size}>
		<Path d={outline} />
	</SVG>
);

export const leftChevron = drawing('0 0 18 18', 'M11 3l1.4 1.4L7.8 9l4.6 4.6L11 15 5 9z', 18);
export const rightChevron = drawing('0 0 18 18', 'M7 3 5.6 4.4 10.2 9l-4.6 4.6L7 15l6-6z', 18);
export const upChevron = drawing('0 0 24 24', 'M4 15l1.9 1.9 6.1-6.2 6.1 6.2L20 15l-8-8z');
export const downChevron = drawing('0 0 24 24', 'M4 9l1.9-1.9 6.1 6.2 6.1-6.2L20 9l-8 8z');
export const close = drawing(
	'-2 -2 24 24',
	'M4.5 2.6 10 8.1l5.5-5.5 1.9 1.9-5.5 5.5 5.5 5.5-1.9 1.9-5.5-5.5-5.5 5.5-1.9-1.9L8.1 10 2.6 4.5z',
	18,
);
