import { SVG } from '@veltrane/drawing';
import type { SVGProps } from '@veltrane/drawing';
import { cloneElement, createElement, isValidElement } from 'react';
import type { ComponentType, ReactElement, ReactNode } from 'react';

import { Drelvin } from './drelvin';

/** An icon in any form that blocks and controls give it. */
export type IconSource =
	/** The name of a glyph of `Drelvin`. */
	string | ComponentType<{ size?: number }> | ReactElement | null | undefined;

export interface IconProps extends SVGProps {
	icon?: IconSource;
	/** The width and height; 20 for a glyph given by name, else 24. */
	size?: number;
}

/** Draws an icon of any form at the asked size. */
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
