import { getBlockType } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BlockIcon } from '../block-controls';
import { BlockTitle, useBlockDisplayInformation } from '../block-title';
import { store } from '../../store';
import { SubdirectoryIcon } from './icons';

const styles = StyleSheet.create({
	row: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, paddingHorizontal: 15 },
	nestedRow: { paddingStart: 5 },
	title: { flexShrink: 1, marginStart: 4, fontSize: 14, color: 'white' },
});

/** Shows a block's title, and the icon of its container. */
export function FloatingToolbarBreadcrumb({ clientId }: { clientId: string }): ReactNode {
	const parentName = useSelect(
		(select) => {
			const { getBlockName, getBlockRootClientId } = select(store);
			return getBlockName(getBlockRootClientId(clientId));
		},
		[clientId],
	);
	const icon = useBlockDisplayInformation(clientId)?.icon;
	return (
		<View style={[styles.row, parentName !== null && styles.nestedRow]}>
			{parentName !== null && (
				<>
					<BlockIcon icon={getBlockType(parentName)?.icon} size={24} fill="white" />
					<SubdirectoryIcon fill="white" opacity={0.4} />
				</>
			)}
			{icon && <BlockIcon icon={icon} size={24} fill="white" />}
			<Text
				style={styles.title}
				numberOfLines={1}
				ellipsizeMode="tail"
				maxFontSizeMultiplier={1.25}
			>
				<BlockTitle clientId={clientId} maximumLength={35} />
			</Text>
		</View>
	);
}
