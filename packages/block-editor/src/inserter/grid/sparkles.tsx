import { Path, SVG } from '@veltrane/drawing';
import type { ReactNode } from 'react';

/** Draws a star with four points and inward-curved edges. */
const star = (x: number, y: number, radius: number) =>
	`M${x} ${y - radius}Q${x} ${y} ${x + radius} ${y}Q${x} ${y} ${x} ${y + radius}` +
	`Q${x} ${y} ${x - radius} ${y}Q${x} ${y} ${x} ${y - radius}Z`;

const stars = star(14.5, 10, 8) + star(5.5, 5, 3.5) + star(6, 18.5, 4);

/** The icon that marks new block types. */
export const Sparkles = ({ size }: { size: number }): ReactNode => (
	<SVG viewBox="0 0 24 24" width={size} height={size}>
		<Path d={stars} fill="#f0c930" />
	</SVG>
);
