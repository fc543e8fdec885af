import { SVG } from '@veltrane/drawing';
import { facebook, Icon, instagram } from '@veltrane/icons';
import type { ComponentProps } from 'react';

const glyphs = new Map([
	['facebook', facebook],
	['instagram', instagram],
]);

export const empty = <SVG viewBox="0 0 24 24" />;

export interface DrelvinProps extends Omit<ComponentProps<typeof Icon>, 'icon'> {
	/** The name of the glyph. An unknown name draws nothing. */
	icon: string;
}

/** An icon from the platform's glyph set, given by its name. */
export function Drelvin({ icon, ...props }: DrelvinProps) {
	return <Icon {...props} icon={glyphs.get(icon) ?? empty} />;
}
