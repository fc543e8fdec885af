import { Path, SVG } from '@veltrane/drawing';
import type { PathProps, SVGProps } from '@veltrane/drawing';
import type { ReactElement } from 'react';

/** A drawing to be shown by `Icon`; it has no size and no tint of its own. */
export type Picture = ReactElement<SVGProps>;

/** The picture made of these shapes, each path data or a path with props of its own. */
export function picture(...shapes: Array<string | PathProps>): Picture {
	return (
		<SVG xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">
			{shapes.map((shape, index) => (
				<Path key={index} {...(typeof shape === 'string' ? { d: shape } : shape)} />
			))}
		</SVG>
	);
}
