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
	/** What a screen reader calls the caption. */
	describeCaption: (caption: string) => string;
	onPress?: () => void;
	children: (isCaptionSelected: boolean) => ReactNode;
}

/** Media above their caption. A tap on them takes the selection back from it. */
export function CaptionedMedia({
	block,
	describeCaption,
	onPress,
	children,
}: CaptionedMediaProps): ReactNode {
	const { clientId, isSelected } = block;
	const { selectBlock } = useDispatch(blockEditorStore);
	const isCaptionSelected = useIsCaptionSelected(isSelected);
	const press = () => {
		onPress?.();
		if (isCaptionSelected) {
			void selectBlock(clientId);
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
