import {
	type Block,
	__experimentalGetAccessibleBlockLabel as getAccessibleBlockLabel,
	getBlockType,
} from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { hearOnceDrawn } from '@veltrane/host/marquet';
import {
	type ReactNode,
	createContext,
	memo,
	useContext,
	useDeferredValue,
	useRef,
	useState,
} from 'react';
import {
	Platform,
	StyleSheet,
	TouchableWithoutFeedback,
	type TouchableWithoutFeedbackProps,
	View,
	type ViewProps,
} from 'react-native';
import { DraggableBlock } from '../block-draggable';
import { enterTools } from '../../toolbar/enter-tools';
import { explainStop, hasStopped, useUploadOfBlock } from '../../media/uploads/upload-of-view';
import { IsInPage } from '../../edit-context/is-in-page';
import { store } from '../../store';
import { BlockErrorBoundary, BlockErrorWarning } from './error-boundary';
import { BlockOutline, showsSelection } from './outline';
import { SelectedName } from './selected-name';
import { useScrollToBlock } from './use-scroll-to-block';

interface BlockFrameProps {
	blockCategory?: string;
	clientId: string;
	hasInnerBlocks: boolean;
	isDescendentBlockSelected: boolean;
	isSelected: boolean;
	name: string;
}

interface BlockTouchWrapperProps extends BlockFrameProps {
	attributes: Block['attributes'];
	marginHorizontal?: number;
	marginVertical?: number;
	onFocus: () => void;
	children?: ReactNode;
}

const styles = StyleSheet.create({
	touchable: { flex: 1 },
	// A browser ignores the width unless the style is set, too.
	framed: { outlineStyle: 'solid', outlineWidth: 0 },
});

/**
 * Passes the block's own view through the memoized frame: the view changes with every letter, while the frame
 * doesn't.
 */
const Content = createContext<ReactNode>(null);

const FramedContent = (): ReactNode => useContext(Content);

/**
 * The touchable area of a block. A tap selects the block. Until then, screen readers treat the block as a
 * single element.
 */
export function BlockTouchWrapper({
	attributes,
	marginHorizontal,
	marginVertical,
	onFocus,
	children,
	...frame
}: BlockTouchWrapperProps): ReactNode {
	const { clientId, name, isSelected, isDescendentBlockSelected } = frame;
	const isInPage = useContext(IsInPage);
	// The browser would draw a second frame around the selected block when it has the focus.
	const isFramed = isInPage && isSelected && showsSelection(frame);
	const elementRef = useRef<View>(null);
	const [wayBack, setWayBack] = useState<ViewProps>();
	const onLayout = useScrollToBlock({ clientId, isSelected, elementRef });
	const isClosed = !isSelected && !isDescendentBlockSelected;
	return (
		<LabelledTouchable
			attributes={attributes}
			clientId={clientId}
			name={name}
			// On Android, a view that stops being accessible loses the focus of a hardware keyboard, which
			// then starts again at the top of the screen.
			accessible={isClosed || Platform.OS === 'android'}
			importantForAccessibility={isClosed ? 'auto' : 'no'}
			onLayout={onLayout}
			onPress={hearOnceDrawn(({ nativeEvent }) => {
				// A press without coordinates comes from a key of a hardware keyboard.
				if (isSelected && nativeEvent?.pageX === undefined) {
					setWayBack(enterTools());
				}
				onFocus();
			})}
		>
			<View
				ref={elementRef}
				// An HTML button can't contain text fields or other buttons.
				role={isInPage ? 'group' : undefined}
				{...wayBack}
				onFocus={() => setWayBack(undefined)}
				style={[styles.touchable, { marginVertical, marginHorizontal }, isFramed && styles.framed]}
			>
				{!isClosed && <SelectedName clientId={clientId} isSelected={isSelected} />}
				<Content value={children}>
					<BlockFrame {...frame} />
				</Content>
			</View>
		</LabelledTouchable>
	);
}

interface LabelledTouchableProps
	extends
		TouchableWithoutFeedbackProps,
		Pick<BlockTouchWrapperProps, 'attributes' | 'clientId' | 'name'> {}

/**
 * A component of its own, as the label contains the block's row. When a block is added or removed, all blocks
 * after it get a new label, but their content doesn't have to render.
 */
function LabelledTouchable(props: LabelledTouchableProps): ReactNode {
	const { clientId } = props;
	const { row, innerBlocks } = useSelect(
		(select) => {
			const { getBlock, getBlockIndex } = select(store);
			return { row: getBlockIndex(clientId) + 1, innerBlocks: getBlock(clientId)?.innerBlocks };
		},
		[clientId],
	);
	return <TouchableRow {...props} row={useDeferredValue(row)} innerBlocks={innerBlocks} />;
}

interface TouchableRowProps extends LabelledTouchableProps {
	row: number;
	innerBlocks?: Block[];
}

const TouchableRow = memo(function TouchableRow({
	attributes,
	clientId,
	innerBlocks,
	name,
	row,
	...props
}: TouchableRowProps): ReactNode {
	const upload = useUploadOfBlock(clientId);
	const type = getBlockType(name || 'core/missing');
	return (
		<TouchableWithoutFeedback
			aria-busy={upload === 'uploading'}
			accessibilityValue={hasStopped(upload) ? { text: explainStop(upload) } : undefined}
			accessibilityLabel={
				type ? getAccessibleBlockLabel(type, attributes, row, undefined, innerBlocks) : ''
			}
			accessibilityRole="button"
			{...props}
		/>
	);
});

/** The frame, the name and the error handling that every block has around its own view. */
const BlockFrame = memo(function BlockFrame({
	blockCategory,
	clientId,
	hasInnerBlocks,
	isDescendentBlockSelected,
	isSelected,
	name,
}: BlockFrameProps): ReactNode {
	return (
		<>
			<BlockOutline
				blockCategory={blockCategory}
				hasInnerBlocks={hasInnerBlocks}
				isSelected={isSelected}
				name={name}
			/>
			<BlockErrorBoundary block={{ name, clientId }} fallback={<BlockErrorWarning />}>
				{useContext(IsInPage) ? (
					<FramedContent />
				) : (
					<DraggableBlock
						clientId={clientId}
						isSelected={isSelected}
						isSpokenFor={!isSelected && !isDescendentBlockSelected}
						// Dragging is disabled while a block inside is selected, as touches belong to that
						// block then.
						enabled={!hasInnerBlocks || isSelected || !isDescendentBlockSelected}
					>
						<FramedContent />
					</DraggableBlock>
				)}
			</BlockErrorBoundary>
		</>
	);
});
