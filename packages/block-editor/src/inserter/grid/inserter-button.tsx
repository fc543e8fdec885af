import { createStyles, fontSize, radius, spacing } from '@veltrane/components/style';
import { __, sprintf } from '@veltrane/i18n';
import { type ComponentProps, type ReactNode, memo } from 'react';
import { PixelRatio, Pressable, StyleSheet, Text, View } from 'react-native';
import { BlockIcon } from '../../toolbar/block-controls';
import { fitWords } from './columns';
import { Sparkles } from './sparkles';

/** The data of a tile. The block that was copied last has the id "clipboard" and no title. */
export interface TileItem {
	id: string;
	title?: string;
	icon?: ComponentProps<typeof BlockIcon>['icon'];
	isDisabled?: boolean;
	isNew?: boolean;
}

export interface InserterButtonProps<Item extends TileItem> {
	item: Item;
	/** The width of the box around the icon. */
	itemWidth?: number;
	/** The width of the whole tile. */
	maxWidth?: number;
	/** Has to be the same function at each render, so that unchanged tiles don't render again. */
	onSelect: (item: Item) => void;
}

const LARGEST_TEXT = 2;

/**
 * Returns the font size for a name in a tile of this width. The phone then scales it by the text size that
 * the user chose.
 */
function getNameSize(name: string, tileWidth: number): number {
	const scale = Math.min(PixelRatio.getFontScale(), LARGEST_TEXT);
	return fitWords(name, (tileWidth - 2 * spacing.small) / scale, fontSize.note);
}

function Tile<Item extends TileItem>({
	item,
	itemWidth,
	maxWidth,
	onSelect,
}: InserterButtonProps<Item>): ReactNode {
	const colors = useStyles();
	const { id, title = '', icon, isDisabled = false, isNew = false } = item;
	const isCopied = id === 'clipboard';
	const name = isCopied ? __('Copied block') : title;
	const spoken = isNew
		? /* translators: %s: the name of a block, such as "Image". */ __('%s block, newly available')
		: /* translators: %s: the name of a block, such as "Image". */ __('%s block');
	return (
		<Pressable
			role="button"
			aria-label={isCopied ? name : sprintf(spoken, name)}
			aria-disabled={isDisabled}
			disabled={isDisabled}
			onPress={() => onSelect(item)}
			style={({ pressed }) => [
				styles.modalItem,
				{ width: maxWidth },
				pressed && styles.pressed,
				isDisabled && styles.disabled,
			]}
		>
			<View
				style={[
					styles.modalIconWrapper,
					isCopied ? colors.copied : colors.icon,
					itemWidth !== undefined && { width: itemWidth },
				]}
			>
				<BlockIcon icon={icon} size={32} />
				{isNew && (
					<View style={styles.badge}>
						<Sparkles size={22} />
					</View>
				)}
			</View>
			<Text
				numberOfLines={3}
				maxFontSizeMultiplier={LARGEST_TEXT}
				style={[colors.label, maxWidth !== undefined && { fontSize: getNameSize(name, maxWidth) }]}
			>
				{name}
			</Text>
		</Pressable>
	);
}

const styles = StyleSheet.create({
	pressed: { opacity: 0.5 },
	disabled: { opacity: 0.3 },
	modalItem: {
		alignItems: 'center',
		paddingHorizontal: spacing.small,
		borderRadius: radius.medium,
	},
	modalIconWrapper: {
		width: 104,
		height: 64,
		alignItems: 'center',
		justifyContent: 'center',
		borderRadius: radius.medium,
	},
	badge: { position: 'absolute', top: 6, left: 6 },
});

const useStyles = createStyles((colors) => ({
	icon: { backgroundColor: colors.fill },
	copied: { borderWidth: 1, borderColor: colors.separator },
	label: {
		paddingTop: spacing.tiny,
		fontSize: fontSize.note,
		textAlign: 'center',
		color: colors.text,
	},
}));

/** A tile with the icon and the name of an item of the inserter. */
export const InserterButton = Object.assign(memo(Tile) as typeof Tile, {
	/** The sizes of a tile, for other views in the same grid. */
	Styles: { modalItem: styles.modalItem, modalIconWrapper: styles.modalIconWrapper },
});
