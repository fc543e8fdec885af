import { type BlockVariation, createBlocksFromInnerBlocksTemplate } from '@veltrane/blocks';
import { BottomSheet, FooterMessageControl, PanelBody } from '@veltrane/components';
import { useDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useContext } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { IsInPage } from '../../edit-context/is-in-page';
import { InserterButton } from '../index';
import { store } from '../../store';

interface BlockVariationPickerProps {
	isVisible: boolean;
	onClose: () => void;
	/** The container that gets the blocks of the chosen layout. */
	clientId: string;
	variations: readonly BlockVariation[];
}

const { NavBar } = BottomSheet;
const styles = StyleSheet.create({ content: { paddingHorizontal: 0 }, tiles: { padding: 8 } });

/**
 * A sheet with layouts for a container. The blocks of the chosen layout replace the container's inner blocks.
 */
export function BlockVariationPicker({
	isVisible,
	onClose,
	clientId,
	variations,
}: BlockVariationPickerProps): ReactNode {
	const { replaceInnerBlocks } = useDispatch(store);
	// At a desk, one writes on by the keyboard, in the first column.
	const isInPage = useContext(IsInPage);
	const fill = ({ innerBlocks }: BlockVariation) => {
		replaceInnerBlocks(clientId, createBlocksFromInnerBlocksTemplate(innerBlocks), isInPage);
		onClose();
	};
	return (
		<BottomSheet
			accessibilityLabel={__('Select a layout')}
			isVisible={isVisible}
			onClose={onClose}
			header={
				<NavBar>
					<NavBar.DismissButton onPress={onClose} />
					<NavBar.Heading>{__('Select a layout')}</NavBar.Heading>
				</NavBar>
			}
			contentStyle={styles.content}
			testID="block-variation-modal"
		>
			<ScrollView
				horizontal
				showsHorizontalScrollIndicator={false}
				contentContainerStyle={styles.tiles}
			>
				{variations.map((variation) => (
					<InserterButton
						key={variation.name}
						item={{ ...variation, id: variation.name }}
						onSelect={() => fill(variation)}
					/>
				))}
			</ScrollView>
			<PanelBody>
				<FooterMessageControl
					label={__('Note: Column layout may vary between themes and screen sizes')}
				/>
			</PanelBody>
		</BottomSheet>
	);
}
