import { InserterButton } from '@veltrane/block-editor';
import { BottomSheet, FooterMessageControl, PanelBody } from '@veltrane/components';
import { createStyles, fontSize, spacing } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import { GridVariationIcon } from '../icons';

const { NavBar } = BottomSheet;
const TILE_WIDTH = 112;

const getGridVariations = () =>
	[
		{ id: 'one-column', title: __('One'), description: __('One column', 'layout-grid') },
		{ id: 'two-columns', title: __('Two'), description: __('Two columns', 'layout-grid') },
		{ id: 'three-columns', title: __('Three'), description: __('Three columns', 'layout-grid') },
		{ id: 'four-columns', title: __('Four'), description: __('Four columns', 'layout-grid') },
	].map((variation, index) => ({
		...variation,
		columns: index + 1,
		icon: <GridVariationIcon columns={index + 1} />,
	}));

interface LayoutChoiceProps {
	/** The number of columns that is marked. */
	count?: number;
	onChange: (count: number) => void;
}

/** A tile for each number of columns. */
export function LayoutChoice({ count, onChange }: LayoutChoiceProps): ReactNode {
	const variations = getGridVariations();
	return (
		<>
			<ScrollView
				horizontal
				showsHorizontalScrollIndicator={false}
				contentContainerStyle={{ paddingVertical: spacing.small }}
			>
				{variations.map((variation) =>
					variation.columns === count ? (
						<SelectedTile key={variation.id} {...variation} />
					) : (
						<InserterButton
							key={variation.id}
							item={variation}
							maxWidth={TILE_WIDTH}
							onSelect={({ columns }) => onChange(columns)}
						/>
					),
				)}
			</ScrollView>
			<FooterMessageControl
				label={__('Note: Layout may vary between themes and screen sizes', 'layout-grid')}
			/>
			{variations.some(({ columns }) => columns === count) && (
				<FooterMessageControl
					label={__(
						'Changing the number of columns will reset your layout and could remove content.',
						'layout-grid',
					)}
				/>
			)}
		</>
	);
}

function SelectedTile(tile: { columns: number; description: string; title: string }): ReactNode {
	const styles = useStyles();
	return (
		<View
			accessible
			aria-label={tile.description}
			aria-selected
			style={[InserterButton.Styles.modalItem, { width: TILE_WIDTH }]}
		>
			<View style={[InserterButton.Styles.modalIconWrapper, styles.box]}>
				<GridVariationIcon columns={tile.columns} />
			</View>
			<Text style={styles.title}>{tile.title}</Text>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	box: { borderWidth: 1, borderColor: colors.accent, backgroundColor: colors.fill },
	title: { paddingTop: spacing.tiny, fontSize: fontSize.note, color: colors.text },
}));

interface LayoutSheetProps {
	isVisible: boolean;
	onChange: (count: number) => void;
	onClose: () => void;
}

export const LayoutSheet = ({ isVisible, onChange, onClose }: LayoutSheetProps): ReactNode => (
	<BottomSheet
		isVisible={isVisible}
		onClose={onClose}
		contentStyle={{ paddingHorizontal: 0 }}
		header={
			<NavBar>
				<NavBar.DismissButton onPress={onClose} />
				<NavBar.Heading>{__('Select a layout')}</NavBar.Heading>
			</NavBar>
		}
	>
		<PanelBody>
			<LayoutChoice
				onChange={(count) => {
					onClose();
					onChange(count);
				}}
			/>
		</PanelBody>
	</BottomSheet>
);
