/*
 * Wraps the drawing of an icon in an SVG, over an unfilled path that spans the default 24 by 24
 * view box.
 */
import { Path, SVG } from '@veltrane/drawing';
import type { ReactElement, ReactNode } from 'react';

const FILLER = { d: 'M0 0h24v24H0V0z', fill: 'none', className: 'icon-filler' };

export const renderContactIcon = (
	children: ReactNode,
	width = 24,
	height = 24,
	viewBox = '0 0 24 24',
): ReactElement => (
	<SVG {...{ width, height, viewBox }}>
		<Path {...FILLER} />
		{children}
	</SVG>
);
