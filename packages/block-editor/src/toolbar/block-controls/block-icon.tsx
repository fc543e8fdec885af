import type { IconRecord, IconSource } from '@veltrane/blocks';
import { Icon } from '@veltrane/components';
import { usePreferredColorScheme } from '@veltrane/compose';
import { blockDefault, symbol } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { View } from 'react-native';

interface BlockIconProps {
	icon?: IconSource | Partial<IconRecord> | null;
	fill?: string;
	size?: number;
	/** Draws the icon in the colours that its block type defines. */
	showColors?: boolean;
}

/** The icons that block types refer to by name, as the modules that define block types load no views. */
const pictures: Readonly<Record<string, IconSource>> = { 'block-default': blockDefault, symbol };

const FILL = { light: '#2e4453', dark: '#fff' };

const isRecord = (icon: BlockIconProps['icon']): icon is Partial<IconRecord> =>
	typeof icon === 'object' && icon !== null && 'src' in icon;

/** The icon of a block type. */
export function BlockIcon({ icon, fill, size, showColors = false }: BlockIconProps): ReactNode {
	const scheme = usePreferredColorScheme();
	const given: Partial<IconRecord> = isRecord(icon) ? icon : { src: icon ?? undefined };
	// The default icon is never drawn in a block type's colours.
	const { src, foreground, background } =
		given.src === 'block-default' ? { src: given.src } : given;
	const picture = (
		<Icon
			icon={typeof src === 'string' ? (pictures[src] ?? src) : src}
			fill={fill || (showColors && foreground) || FILL[scheme]}
			{...(size && { size })}
		/>
	);
	return showColors ? <View style={{ backgroundColor: background }}>{picture}</View> : picture;
}
