import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, TouchableWithoutFeedback, View } from 'react-native';
import { DraggableBlock } from '../block-draggable';
import { BlockErrorBoundary, BlockErrorWarning } from './error-boundary';
import { BlockOutline } from './outline';
import { useScrollToInsertedBlock } from './use-scroll-to-inserted-block';

interface BlockTouchWrapperProps {
	accessibilityLabel: string;
	blockCategory?: string;
	clientId: string;
	hasInnerBlocks: boolean;
	isDescendentBlockSelected: boolean;
	isSelected: boolean;
	marginHorizontal?: number;
	marginVertical?: number;
	name: string;
	onFocus: () => void;
	children?: ReactNode;
}

const styles = StyleSheet.create({ touchable: { flex: 1 } });

/** The area of a block: a tap selects it, and the screen reader announces it as a whole until then. */
export function BlockTouchWrapper({
	accessibilityLabel,
	blockCategory,
	clientId,
	hasInnerBlocks,
	isDescendentBlockSelected,
	isSelected,
	marginHorizontal,
	marginVertical,
	name,
	onFocus,
	children,
}: BlockTouchWrapperProps): ReactNode {
	const elementRef = useRef<View>(null);
	const [isLayoutCalculated, setIsLayoutCalculated] = useState(false);
	useScrollToInsertedBlock({ clientId, isSelected, isLayoutCalculated, elementRef });
	return (
		<TouchableWithoutFeedback
			accessibilityLabel={accessibilityLabel}
			accessibilityRole="button"
			accessible={!isSelected && !isDescendentBlockSelected}
			onLayout={() => setIsLayoutCalculated(true)}
			onPress={onFocus}
		>
			<View ref={elementRef} style={[styles.touchable, { marginVertical, marginHorizontal }]}>
				<BlockOutline
					blockCategory={blockCategory}
					hasInnerBlocks={hasInnerBlocks}
					isSelected={isSelected}
					name={name}
				/>
				<BlockErrorBoundary blockName={name} fallback={<BlockErrorWarning />}>
					<DraggableBlock
						clientId={clientId}
						isSelected={isSelected}
						// What is selected inside gets the touches.
						enabled={!hasInnerBlocks || isSelected || !isDescendentBlockSelected}
					>
						{children}
					</DraggableBlock>
				</BlockErrorBoundary>
			</View>
		</TouchableWithoutFeedback>
	);
}
