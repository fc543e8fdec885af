/** The parts that the editors of both generations of galleries share. */
import {
	BlockCaption,
	type BlockEditProps,
	MEDIA_TYPE_IMAGE,
	MediaPlaceholder,
	OnBackground,
	getBackground,
} from '@veltrane/block-editor';
import { RangeControl, SelectControl } from '@veltrane/components';
import type { PickedMedia } from '@veltrane/host';
import { __, _x, sprintf } from '@veltrane/i18n';
import { gallery as icon } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { StyleSheet, View, useWindowDimensions } from 'react-native';
import { LINK_DESTINATION_NONE } from '../image/link';
import { useIsJustInserted } from '../media/selection';
import { type LinkNames, defaultColumnsNumber, nameLink, readColumns } from './pictures';
import type { GalleryAttributes } from './schema';

export type GalleryEditProps = BlockEditProps<GalleryAttributes>;

const ALLOWED_MEDIA_TYPES = [MEDIA_TYPE_IMAGE];
export const MAX_COLUMNS = 8;
const NARROW_WINDOW = 600;

/** Returns the number of columns that are shown. A phone has room for fewer columns than a site. */
export function useShownColumns(columns: number | undefined, count: number): number {
	const isNarrow = useWindowDimensions().width < NARROW_WINDOW;
	return Math.min(
		Math.floor(readColumns(columns) ?? defaultColumnsNumber(count)),
		isNarrow ? 2 : 4,
	);
}

export const GalleryCaption = ({
	block,
	isSelected,
	onFocus,
}: {
	block: GalleryEditProps;
	isSelected: boolean;
	onFocus: () => void;
}): ReactNode => (
	<BlockCaption
		clientId={block.clientId}
		isSelected={isSelected}
		accessible={!isSelected}
		accessibilityLabelCreator={(caption) =>
			caption === ''
				? 'Gallery caption. Empty'
				: /* translators: accessibility text. %s: the caption. */
					sprintf(__('Gallery caption. %s'), caption)
		}
		onFocus={onFocus}
		insertBlocksAfter={block.insertBlocksAfter}
	/>
);

interface GalleryFrameProps {
	block: GalleryEditProps;
	isEmpty: boolean;
	instructions: string;
	canAdd: boolean;
	onAdd: (media: PickedMedia[]) => void;
	isCaptionSelected: boolean;
	onCaptionFocus: () => void;
	children: ReactNode;
}

/**
 * A gallery's pictures, with a button for more and the caption. An empty gallery shows a placeholder for
 * choosing pictures.
 */
export function GalleryFrame({
	block,
	isEmpty,
	instructions,
	canAdd,
	onAdd,
	isCaptionSelected,
	onCaptionFocus,
	children,
}: GalleryFrameProps): ReactNode {
	const { attributes, clientId, isSelected, style } = block;
	const isJustInserted = useIsJustInserted(clientId, isSelected);
	const placeholder = (
		<MediaPlaceholder
			multiple
			allowedTypes={ALLOWED_MEDIA_TYPES}
			icon={icon}
			labels={{ title: __('Gallery'), instructions }}
			isAppender={!isEmpty}
			autoOpenMediaUpload={isEmpty && isJustInserted}
			onFocus={block.onFocus}
			onSelect={onAdd}
		/>
	);
	if (isEmpty) {
		return placeholder;
	}
	const background = getBackground(style);
	return (
		<View style={[attributes.align === 'full' && !background.padding && styles.full, background]}>
			<OnBackground style={style}>
				{children}
				{isSelected && canAdd && <View style={styles.appender}>{placeholder}</View>}
				<GalleryCaption block={block} isSelected={isCaptionSelected} onFocus={onCaptionFocus} />
			</OnBackground>
		</View>
	);
}

export const ColumnsControl = ({
	block,
	count,
}: {
	block: GalleryEditProps;
	count: number;
}): ReactNode =>
	count > 1 && (
		<RangeControl
			type="stepper"
			label={__('Columns')}
			min={1}
			max={Math.min(MAX_COLUMNS, count)}
			value={readColumns(block.attributes.columns) ?? defaultColumnsNumber(count)}
			onChange={(columns) => block.setAttributes({ columns: readColumns(columns) })}
		/>
	);

export const getLinkLabels = (names: LinkNames): Readonly<Record<string, string>> => ({
	[names.page]: __('Attachment Page'),
	[names.file]: __('Media File'),
	[LINK_DESTINATION_NONE]: _x('None', 'Media item link option'),
});

interface LinkControlProps {
	value: string | undefined;
	names: LinkNames;
	onChange: (linkTo: string, label: string) => void;
}

export function LinkControl({ value, names, onChange }: LinkControlProps): ReactNode {
	const labels = getLinkLabels(names);
	return (
		<SelectControl
			label={__('Link to')}
			value={nameLink(value, names)}
			options={Object.entries(labels).map(([linkTo, label]) => ({ value: linkTo, label }))}
			hideCancelButton
			onChange={(linkTo) => onChange(linkTo, labels[linkTo]!)}
		/>
	);
}

const styles = StyleSheet.create({ full: { marginHorizontal: 16 }, appender: { marginTop: 16 } });
