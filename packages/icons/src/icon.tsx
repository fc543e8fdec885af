import type { SVGProps } from '@veltrane/drawing';
import { cloneElement } from 'react';
import type { ComponentType, ReactElement } from 'react';

interface IconProps extends Omit<SVGProps, 'width' | 'height'> {
	/** An icon of this package, or any other drawing. */
	icon?: ReactElement<SVGProps> | ComponentType<SVGProps>;
	size?: number;
}

/** Draws an icon in a square of `size`. Its colour is `fill`, `color` or the colour of the style. */
export function Icon({ icon, size = 24, ...props }: IconProps) {
	if (!icon) {
		return null;
	}
	const square = { width: size, height: size, ...props };
	if (typeof icon === 'function') {
		const Drawing = icon;
		return <Drawing {...square} />;
	}
	return cloneElement(icon, square);
}
