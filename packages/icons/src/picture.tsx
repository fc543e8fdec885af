import { Path, SVG } from '@veltrane/drawing';
import type { PathProps, SVGProps } from '@veltrane/drawing';
import type { ReactElement } from 'react';
import { jsx } from 'react/jsx-runtime';

/** A drawing to be shown by `Icon`; it has no size and no tint of its own. */
export type Picture = ReactElement<SVGProps>;

/** Path data, or a path with props of its own. */
type Shape = string | PathProps;

/**
 * The picture made of these shapes, which may be worked out when it is first drawn. A start reads every
 * picture of the set and draws a handful, so that none has its paths before.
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
