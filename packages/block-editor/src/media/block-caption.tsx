import { hasBlockSupport } from '@veltrane/blocks';
import { createStyles, radius, spacing } from '@veltrane/components/style';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import { IsInPage } from '../edit-context/is-in-page';
import { RichText } from '../rich-text';
import { store } from '../store';
import { Caption, type CaptionProps } from './caption';

type BlockCaptionProps = Omit<CaptionProps, 'value' | 'onChange' | 'shouldDisplay'> & {
	clientId: string;
};

/**
 * The caption of a block. An empty caption is only shown while the block is selected. In a browser, it then lies over the
 * medium: a caption that takes up room would move the texts below when it goes, under the mouse that clicks them.
 */
export function BlockCaption({ clientId, ...props }: BlockCaptionProps): ReactNode {
	const { updateBlockAttributes } = useDispatch(store);
	const caption = useSelect(
		(select) => select(store).getBlockAttributes(clientId)?.caption as CaptionProps['value'],
		[clientId],
	);
	const isEmpty = RichText.isEmpty(caption);
	const styles = useStyles();
	const isOver = useContext(IsInPage) && isEmpty;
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
		<View style={shouldDisplay && (isOver ? styles.over : styles.shown)}>
			<Caption
				{...props}
				style={isOver ? styles.overText : props.style}
				value={caption}
				shouldDisplay={shouldDisplay}
				onChange={(value) => updateBlockAttributes(clientId, { caption: value })}
			/>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	shown: { padding: spacing.medium },
	over: {
		position: 'absolute',
		bottom: 0,
		left: 0,
		right: 0,
		marginHorizontal: 'auto',
		// Only browsers know this width.
		width: 'fit-content' as 'auto',
		paddingHorizontal: spacing.small,
		borderTopLeftRadius: radius.small,
		borderTopRightRadius: radius.small,
		backgroundColor: colors.background,
	},
	overText: { color: colors.text, backgroundColor: colors.background },
}));
