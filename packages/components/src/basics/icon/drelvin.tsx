import { SVG } from '@veltrane/drawing';
import { facebook, Icon, instagram } from '@veltrane/icons';
import type { ComponentProps } from 'react';

const glyphs = new Map([
	['facebook', facebook],
	['instagram', instagram],
]);

export const empty = <SVG viewBox="0 0 24 24" />;

export interface DrelvinProps extends Omit<ComponentProps<typeof Icon>, 'icon'> {
	/** The name of a glyph; one that the phone doesn't have draws nothing. */
	icon: string;
}

/** A glyph of the platform's named set. */
export function Drelvin({ icon, ...props }: DrelvinProps) {
	return <Icon {...props} icon={glyphs.get(icon) ?? empty} />;
}
