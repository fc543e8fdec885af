import {
	BlockCaption,
	type BlockEditProps,
	store as blockEditorStore,
} from '@veltrane/block-editor';
import { useDispatch } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { TouchableWithoutFeedback, View } from 'react-native';
import { useIsCaptionSelected } from './selection';

interface CaptionedMediaProps {
	block: Pick<BlockEditProps<unknown>, 'clientId' | 'insertBlocksAfter' | 'isSelected' | 'onFocus'>;
	/** Returns the description of the caption for screen readers. */
	describeCaption: (caption: string) => string;
	onPress?: () => void;
	children: (isCaptionSelected: boolean) => ReactNode;
}

/** Media and their caption. If the caption is selected, a tap on the media selects the block instead. */
export function CaptionedMedia({
	block,
	describeCaption,
	onPress,
	children,
}: CaptionedMediaProps): ReactNode {
	const { clientId, isSelected } = block;
	const { selectionChange } = useDispatch(blockEditorStore);
	const isCaptionSelected = useIsCaptionSelected(isSelected);
	const press = () => {
		onPress?.();
		if (isCaptionSelected) {
			selectionChange(clientId);
		}
	};
	return (
		<View>
			<TouchableWithoutFeedback accessible={!isSelected} disabled={!isSelected} onPress={press}>
				<View>{children(isCaptionSelected)}</View>
			</TouchableWithoutFeedback>
			<BlockCaption
				clientId={clientId}
				isSelected={isCaptionSelected}
				accessible={!isCaptionSelected}
				accessibilityLabelCreator={describeCaption}
				onFocus={block.onFocus}
				insertBlocksAfter={block.insertBlocksAfter}
			/>
		</View>
	);
}
