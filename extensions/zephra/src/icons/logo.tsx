/*
 * Draws the round logo with two white triangles, and makes room for an optional ring by enlarging
 * the view box instead of the image.
 */
import { Path, Polygon, SVG } from '@veltrane/drawing';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import { ZEPHRA_GREEN } from './color';

interface ZephraLogoProps {
	size?: number;
	/** The width of the white ring around the disc. */
	border?: number;
	className?: string;
	color?: string;
}

export function ZephraLogo({
	size = 24,
	border = 0,
	className,
	color,
}: ZephraLogoProps): ReactNode {
	// Zero or negative: the view box starts this far outside the 32-unit disc and grows on both
	// sides, while the triangles shrink. Size 32 with border 2 gives offset -2 and extent 36, and
	// the first triangle's tip moves from y 3 to 5.
	const offset = border ? (-border / size) * 32 : 0;
	const extent = 32 - 2 * offset;
	const triangle = { className: 'zephra-logo__icon-triangle', fill: '#fff' };
	const disc = { className: 'zephra-logo__icon-circle', fill: color ?? ZEPHRA_GREEN };
	return (
		<SVG
			className={clsx('zephra-logo', className)}
			width={size}
			height={size}
			viewBox={`${offset} ${offset} ${extent} ${extent}`}
		>
			<Path
				{...disc}
				d="M16 0a16 16 0 1 0 0 32a16 16 0 0 0 0-32z"
				stroke={border ? '#fff' : 'transparent'}
				strokeWidth={border}
			/>
			<Polygon {...triangle} points={`15,19 ${7 - offset / 2},19 15,${3 - offset}`} />
			<Polygon {...triangle} points={`17,${29 + offset} 17,13 ${25 + offset / 2},13`} />
		</SVG>
	);
}
