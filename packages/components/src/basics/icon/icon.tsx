import { SVG } from '@veltrane/drawing';
import type { SVGProps } from '@veltrane/drawing';
import { cloneElement, createElement, isValidElement } from 'react';
import type { ComponentType, ReactElement, ReactNode } from 'react';

import { Drelvin } from './drelvin';

/** An icon as blocks and controls specify it: a glyph's name, a component or an element. */
export type IconSource =
	/** The name of a glyph that `Drelvin` draws. */
	string | ComponentType<{ size?: number }> | ReactElement | null | undefined;

export interface IconProps extends SVGProps {
	icon?: IconSource;
	/** The width and height. The default is 20 for a glyph given by its name, and 24 for other icons. */
	size?: number;
}

/** Draws an icon of any kind at the given size. */
export function Icon({
	icon = null,
	size = typeof icon === 'string' ? 20 : 24,
	...props
}: IconProps): ReactNode {
	if (typeof icon === 'string') {
		return <Drelvin icon={icon} size={size} {...props} />;
	}
	if (typeof icon === 'function') {
		return createElement(icon, { size, ...props });
	}
	if (!isValidElement<object>(icon)) {
		return icon;
	}
	if (icon.type === Drelvin) {
		return cloneElement(icon, props);
	}
	if (icon.type === SVG || icon.type === 'svg') {
		return <SVG {...icon.props} width={size} height={size} {...props} />;
	}
	return cloneElement(icon, { size, ...props } as object);
}
