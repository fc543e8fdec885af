import {
	BlockIcon,
	UnsupportedBlockDetails,
	store as blockEditorStore,
	useUnsupportedEditorCapabilities,
} from '@veltrane/block-editor';
import { Icon } from '@veltrane/components';
import { createStyles, fontSize, radius, spacing } from '@veltrane/components/style';
import { useDispatch } from '@veltrane/data/react';
import { applyFilters } from '@veltrane/hooks';
import { __, _x, sprintf } from '@veltrane/i18n';
import { help, plugins } from '@veltrane/icons';
import { type ReactNode, useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { coreBlocks } from '../models';
import type { MissingAttributes } from './index';

export interface UnsupportedBlockEditProps {
	attributes: MissingAttributes;
	clientId: string;
	isSelected: boolean;
	/** An action that helps with this type of block without another editor, such as converting it. */
	remedy?: { description: string; label: string; onPress: () => void };
}

const HELP_SIZE = 48;

const useStyles = createStyles((colors) => ({
	box: {
		minHeight: 142,
		alignItems: 'center',
		justifyContent: 'center',
		gap: spacing.tiny,
		paddingHorizontal: HELP_SIZE,
		paddingVertical: spacing.large,
		borderRadius: radius.small,
		backgroundColor: colors.well,
	},
	pressed: { opacity: 0.5 },
	name: { flexDirection: 'row', alignItems: 'center', gap: spacing.small },
	title: {
		flexShrink: 1,
		textAlign: 'center',
		fontSize: fontSize.heading,
		color: colors.text,
	},
	subtitle: { fontSize: fontSize.note, color: colors.accent },
	help: {
		position: 'absolute',
		top: 0,
		end: 0,
		width: HELP_SIZE,
		height: HELP_SIZE,
		alignItems: 'center',
		justifyContent: 'center',
	},
	icon: { color: colors.icon },
}));

function getTitle(blockName: string): string {
	const { title, textdomain } = coreBlocks[blockName]?.metadata ?? {};
	return title && textdomain ? _x(title, 'block title', textdomain) : blockName;
}

/**
 * The placeholder for a block that can't be edited here. It shows the block's title, and opens a web editor
 * or an explanation.
 */
export function UnsupportedBlockEdit({
	attributes: { originalName },
	clientId,
	isSelected,
	remedy,
}: UnsupportedBlockEditProps): ReactNode {
	const styles = useStyles();
	const { selectBlock } = useDispatch(blockEditorStore);
	const [showHelp, setShowHelp] = useState(false);
	const {
		canEnableUnsupportedBlockEditor,
		isEditableInUnsupportedBlockEditor,
		isUnsupportedBlockEditorSupported,
		openWebEditor,
	} = useUnsupportedEditorCapabilities(clientId);
	const canEdit =
		isUnsupportedBlockEditorSupported &&
		!canEnableUnsupportedBlockEditor &&
		isEditableInUnsupportedBlockEditor;

	const title = getTitle(originalName ?? '');
	const description = applyFilters(
		'native.missing_block_detail',
		__('We are working hard to add more blocks with each release.'),
		originalName,
	);
	const button = {
		accessibilityLabel: __('Help button'),
		accessibilityRole: 'button',
		accessibilityHint: __('Tap here to show help'),
	} as const;
	return (
		<View>
			<Pressable
				// A screen reader reads out the texts inside: the block's name and "Tap to edit".
				{...(canEdit ? { accessibilityRole: 'button' } : button)}
				// The first tap must reach the block list, which selects the block.
				pointerEvents={isSelected ? 'auto' : 'none'}
				onPress={() => (canEdit ? openWebEditor(title) : setShowHelp(true))}
				style={({ pressed }) => [styles.box, pressed && styles.pressed]}
			>
				<View style={styles.name}>
					<BlockIcon
						icon={coreBlocks[originalName ?? '']?.settings.icon ?? plugins}
						fill={styles.icon.color}
					/>
					<Text style={styles.title}>{title}</Text>
				</View>
				<Text style={styles.subtitle}>{canEdit ? __('Tap to edit') : __('Unsupported')}</Text>
			</Pressable>
			{!canEdit && (
				<Pressable
					{...button}
					onPress={() => {
						selectBlock(clientId);
						setShowHelp(true);
					}}
					style={styles.help}
				>
					<Icon icon={help} aria-label={__('Help icon')} style={styles.icon} />
				</Pressable>
			)}
			<UnsupportedBlockDetails
				clientId={clientId}
				showSheet={showHelp}
				onCloseSheet={() => setShowHelp(false)}
				customBlockTitle={title}
				title={
					/* translators: %s: name of a kind of block. */
					sprintf(__("'%s' is not fully-supported"), title)
				}
				description={remedy ? `${description} ${remedy.description}` : description}
				customActions={
					remedy && [
						{
							label: remedy.label,
							onPress() {
								setShowHelp(false);
								remedy.onPress();
							},
						},
					]
				}
			/>
		</View>
	);
}
