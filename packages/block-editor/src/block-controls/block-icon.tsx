import type { IconRecord, IconSource } from '@veltrane/blocks';
import { Icon } from '@veltrane/components';
import { usePreferredColorScheme } from '@veltrane/compose';
import { blockDefault } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { View } from 'react-native';

interface BlockIconProps {
	icon?: IconSource | Partial<IconRecord> | null;
	fill?: string;
	size?: number;
	/** Draws the icon in the colours that its block type chose. */
	showColors?: boolean;
}

const FILL = { light: '#2e4453', dark: '#fff' };

const isRecord = (icon: BlockIconProps['icon']): icon is Partial<IconRecord> =>
	typeof icon === 'object' && icon !== null && 'src' in icon;

/** The icon of a block type. */
export function BlockIcon({ icon, fill, size, showColors = false }: BlockIconProps): ReactNode {
	const scheme = usePreferredColorScheme();
	const record: Partial<IconRecord> = !isRecord(icon)
		? { src: icon ?? undefined }
		: icon.src === 'block-default'
			? { src: blockDefault }
			: icon;
	return (
		<View style={showColors && { backgroundColor: record.background }}>
			<Icon
				icon={record.src}
				fill={fill || (showColors && record.foreground) || FILL[scheme]}
				{...(size && { size })}
			/>
		</View>
	);
}
