/*
 * Draws the row of social icons in the editor and decides which of them are in view. While the row
 * or one of its icons is selected, it shows all the icons and a button for adding more. Otherwise
 * it shows just those with an address or, if there are none, plain circles in their place. Icons
 * without an address are filtered from the view but stay in the block.
 */
import {
	type BlockEditProps,
	InnerBlocks,
	type InnerBlocksOptions,
	store,
} from '@veltrane/block-editor';
import { createStyles } from '@veltrane/components/style';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { type ReactNode, useCallback, useState } from 'react';
import { View } from 'react-native';
import { HOME_PAGE, type SocialLinksAttributes } from './index';

const SIDES = ['left', 'center', 'right'] as const;

/**
 * Just the first icon starts with an address, so it alone stays in view if a new row is deselected
 * before the user links the others.
 */
const TEMPLATE: InnerBlocksOptions['template'] = [
	['core/social-link-veltrane', { service: 'veltrane', url: HOME_PAGE }],
	['core/social-link-facebook', { service: 'facebook' }],
	['core/social-link-twitter', { service: 'twitter' }],
	['core/social-link-instagram', { service: 'instagram' }],
];

export function SocialLinksEdit({
	attributes: { align, layout },
	blockWidth,
	clientId,
	isSelected,
}: BlockEditProps<SocialLinksAttributes>): ReactNode {
	const styles = useStyles();
	const { removeBlock } = useDispatch(store);
	const { count, isIconSelected } = useSelect(
		(select) => ({
			count: select(store).getBlockCount(clientId),
			isIconSelected: select(store).hasSelectedInnerBlock(clientId),
		}),
		[clientId],
	);
	// The ids of the icons with an address, in the order of the row. An empty address counts as
	// none.
	const linked = useSelect(
		(select) => {
			const { getBlockAttributes, getBlockOrder } = select(store);
			return getBlockOrder(clientId).filter((id) => getBlockAttributes(id)?.url);
		},
		[clientId],
	);
	const isEditing = isSelected || isIconSelected;
	// Only a new block is filled with icons. It stops being new when it is deselected. A block from a stored
	// post stays as it is.
	const [isNew, setIsNew] = useState(isEditing);
	// Setting the state while rendering makes React render again before it shows the result. In
	// that pass `isNew` is false, so this can't loop.
	if (isNew && !isEditing) {
		setIsNew(false);
	}
	const keepLinked = useCallback(() => linked, [linked]);
	const remove = useCallback(() => removeBlock(clientId, false), [clientId, removeBlock]);
	const renderAddButton = useCallback(
		() => (
			<View style={styles.appender}>
				<InnerBlocks.ButtonBlockAppender isFloating />
			</View>
		),
		[styles],
	);

	// All hooks must stay above this return, as React needs them to run in the same order each
	// time. A row without icons still gets one circle, because `count || 1` turns 0 into 1, while
	// three icons without an address get three.
	if (!isEditing && linked.length === 0) {
		return (
			<View style={styles.placeholders}>
				{Array.from({ length: count || 1 }, (_, index) => (
					<View key={index} style={styles.placeholder} testID="social-links-placeholder" />
				))}
			</View>
		);
	}
	// `align` takes precedence over the justification in the layout, and a value outside `SIDES`,
	// such as `space-between`, gives no alignment. When a single icon is left, `onDeleteBlock`
	// gets `remove`, which removes the whole row instead of leaving it empty.
	return (
		<InnerBlocks
			templateLock={false}
			template={isNew ? TEMPLATE : undefined}
			orientation="horizontal"
			horizontalAlignment={SIDES.find((side) => side === (align || layout?.justifyContent))}
			marginHorizontal={6}
			marginVertical={6}
			blockWidth={blockWidth}
			filterInnerBlocks={isEditing ? undefined : keepLinked}
			renderFooterAppender={isEditing ? renderAddButton : undefined}
			onDeleteBlock={count === 1 ? remove : undefined}
		/>
	);
}

const useStyles = createStyles((colors) => ({
	appender: { marginVertical: 3 },
	placeholders: { flexDirection: 'row', flexWrap: 'wrap' },
	placeholder: {
		width: 36,
		height: 36,
		marginEnd: 12,
		marginBottom: 6,
		borderRadius: 18,
		backgroundColor: colors.fill,
	},
}));
