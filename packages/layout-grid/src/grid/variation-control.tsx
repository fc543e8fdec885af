import { InserterButton } from '@veltrane/block-editor';
import { BottomSheet, FooterMessageControl, PanelBody } from '@veltrane/components';
import { createStyles, fontSize, spacing } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import type { GridVariation } from './variations';

const { NavBar } = BottomSheet;
const TILE_WIDTH = 112;

interface ChoiceProps {
	variations: readonly GridVariation[];
	onChange: (variation: GridVariation) => void;
}

/** A row of tiles, one for each variation. `selected` is the name of the grid's present variation. */
function Inner({ variations, onChange, selected }: ChoiceProps & { selected?: string }): ReactNode {
	return (
		<>
			<ScrollView
				horizontal
				showsHorizontalScrollIndicator={false}
				style={{ marginHorizontal: -spacing.large }}
				contentContainerStyle={{
					paddingVertical: spacing.small,
					paddingHorizontal: spacing.medium,
				}}
			>
				{variations.map((variation) => {
					const { icon, name, title } = variation;
					return name === selected ? (
						<VariationSelectedButton key={name} name={title} icon={icon} />
					) : (
						<InserterButton
							key={name}
							item={{ id: name, title, icon }}
							maxWidth={TILE_WIDTH}
							onSelect={() => onChange(variation)}
						/>
					);
				})}
			</ScrollView>
			<FooterMessageControl
				label={__('Note: Layout may vary between themes and screen sizes', 'layout-grid')}
			/>
			{selected && (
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

function VariationSelectedButton({ name, icon }: { name: string; icon: ReactNode }): ReactNode {
	const styles = useStyles();
	return (
		<View
			accessible
			aria-label={name}
			aria-selected
			style={[InserterButton.Styles.modalItem, { width: TILE_WIDTH }]}
		>
			<View style={[InserterButton.Styles.modalIconWrapper, styles.box]}>{icon}</View>
			<Text style={styles.title}>{name}</Text>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	box: { borderWidth: 1, borderColor: colors.accent, backgroundColor: colors.fill },
	title: { paddingTop: spacing.tiny, fontSize: fontSize.note, color: colors.text },
}));

interface VariationControlProps extends ChoiceProps {
	isVisible: boolean;
	onClose: () => void;
	hasLeftButton?: boolean;
}

/** A sheet with a tile for each variation. Choosing one closes the sheet. */
export function VariationControl(props: VariationControlProps): ReactNode {
	const { hasLeftButton, isVisible, onChange, onClose, variations } = props;
	return (
		<BottomSheet
			accessibilityLabel={__('Select a layout')}
			isVisible={isVisible}
			onClose={onClose}
			contentStyle={{ paddingHorizontal: 0 }}
			header={
				<NavBar>
					{hasLeftButton && <NavBar.DismissButton onPress={onClose} />}
					<NavBar.Heading>{__('Select a layout')}</NavBar.Heading>
				</NavBar>
			}
		>
			<PanelBody>
				<Inner
					variations={variations}
					onChange={(variation) => {
						onChange(variation);
						onClose();
					}}
				/>
			</PanelBody>
		</BottomSheet>
	);
}

VariationControl.Inner = Inner;
