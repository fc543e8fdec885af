import { hasBlockSupport } from '@veltrane/blocks';
import { useDispatch, useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { RichText } from '../rich-text';
import { store } from '../store';
import { Caption, type CaptionProps } from './caption';

type BlockCaptionProps = Omit<CaptionProps, 'value' | 'onChange' | 'shouldDisplay'> & {
	clientId: string;
};

/** The caption of a block. An empty caption is only shown while the block is selected. */
export function BlockCaption({ clientId, ...props }: BlockCaptionProps): ReactNode {
	const { updateBlockAttributes } = useDispatch(store);
	const caption = useSelect(
		(select) => select(store).getBlockAttributes(clientId)?.caption as CaptionProps['value'],
		[clientId],
	);
	const isEmpty = RichText.isEmpty(caption);
	const shouldDisplay = useSelect(
		(select) => {
			const { getBlockName, getBlockRootClientId, getSelectedBlockClientId } = select(store);
			const container = getBlockName(getBlockRootClientId(clientId) ?? '') ?? '';
			const isHidden = hasBlockSupport(container, '__experimentalHideChildBlockControls', false);
			return !isHidden && (!isEmpty || getSelectedBlockClientId() === clientId);
		},
		[clientId, isEmpty],
	);
	return (
		<View style={shouldDisplay && styles.shown}>
			<Caption
				{...props}
				value={caption}
				shouldDisplay={shouldDisplay}
				onChange={(value) => updateBlockAttributes(clientId, { caption: value })}
			/>
		</View>
	);
}

const styles = StyleSheet.create({ shown: { padding: 12 } });
