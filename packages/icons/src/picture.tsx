import { Path, SVG } from '@veltrane/drawing';
import type { PathProps, SVGProps } from '@veltrane/drawing';
import type { ReactElement } from 'react';
import { jsx } from 'react/jsx-runtime';

/** An icon that `Icon` draws. The icon itself has no size and no colour. */
export type Picture = ReactElement<SVGProps>;

/** The path data of a shape, or all props of its path. */
type Shape = string | PathProps;

/**
 * Returns an icon made of these shapes. The paths are created when the icon is first drawn, because every
 * icon is defined at start-up but only a few are drawn.
 */
export function picture(...shapes: Array<Shape | (() => Shape)>): Picture {
	let paths: ReactElement[] | undefined;
	const props: SVGProps = {
		xmlns: 'http://www.w3.org/2000/svg',
		viewBox: '0 0 24 24',
		get children() {
			paths ??= shapes.map((given, index) => {
				const shape = typeof given === 'function' ? given() : given;
				return <Path key={index} {...(typeof shape === 'string' ? { d: shape } : shape)} />;
			});
			return paths;
		},
	};
	return jsx(SVG, props) as Picture;
}
