import {
	BlockControls,
	type BlockEditProps,
	BlockVerticalAlignmentToolbar,
	InnerBlocks,
	InspectorControls,
	MEDIA_TYPE_IMAGE,
	OnBackground,
	getBackground,
} from '@veltrane/block-editor';
import type { BlockTemplate } from '@veltrane/blocks';
import { PanelBody, ToggleControl, ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { spacing } from '@veltrane/components/style';
import { __, isRTL } from '@veltrane/i18n';
import { pullLeft, pullRight } from '@veltrane/icons';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View, useWindowDimensions } from 'react-native';
import { AltTextControl } from '../media/alt-text-control';
import type { MediaTextAttributes } from './index';
import { MediaContainer } from './media-container';

type MediaTextEditProps = BlockEditProps<MediaTextAttributes>;

const TEMPLATE: BlockTemplate = [['core/paragraph']];
const STACKING_WIDTH = 480;
const GAP = 12;

const PLACES = { top: 'flex-start', center: 'center', bottom: 'flex-end' } as const;
type Place = keyof typeof PLACES;

export function MediaTextEdit(props: MediaTextEditProps): ReactNode {
	const { attributes, blockWidth, isSelected, setAttributes, style } = props;
	const { imageFill, mediaPosition, mediaType, mediaWidth } = attributes;
	const [measuredWidth, setMeasuredWidth] = useState<number>();
	const [isMediaSelected, setIsMediaSelected] = useState(false);
	if (isMediaSelected && (!isSelected || mediaType !== MEDIA_TYPE_IMAGE)) {
		setIsMediaSelected(false);
	}
	const { backgroundColor } = getBackground(style);
	const width = measuredWidth ?? blockWidth;
	const isStacked = attributes.isStackedOnMobile && width < STACKING_WIDTH;
	const axis = isStacked ? 'column' : 'row';
	const place = (attributes.verticalAlignment ?? 'center') as Place;
	const justifyContent = Object.hasOwn(PLACES, place) ? PLACES[place] : PLACES.center;
	// A row of full width reaches the edges of the screen, where no text may be.
	const distance = width < useWindowDimensions().width ? 0 : spacing.large;
	const padding = backgroundColor || !isStacked ? GAP : distance;
	const textWidth = isStacked ? width : (width * (100 - mediaWidth)) / 100;
	return (
		<View
			style={{
				flexDirection: mediaPosition === 'right' ? `${axis}-reverse` : axis,
				gap: isStacked && !backgroundColor ? GAP : 0,
				backgroundColor,
			}}
			onLayout={({ nativeEvent }) => setMeasuredWidth(nativeEvent.layout.width || undefined)}
		>
			{mediaType === MEDIA_TYPE_IMAGE && (
				<InspectorControls>
					<PanelBody title={__('Settings')}>
						<ToggleControl
							label={__('Crop image to fill')}
							checked={imageFill}
							onChange={(isOn) => setAttributes({ imageFill: isOn })}
						/>
						<AltTextControl
							value={attributes.mediaAlt}
							onChange={(mediaAlt) => setAttributes({ mediaAlt })}
						/>
					</PanelBody>
				</InspectorControls>
			)}
			<OnBackground style={style}>
				<View style={!isStacked && { width: `${mediaWidth}%`, justifyContent }}>
					<MediaContainer
						block={props}
						isStacked={isStacked}
						isMediaSelected={isMediaSelected}
						onMediaSelected={() => setIsMediaSelected(true)}
					/>
				</View>
				<View
					style={[
						{ paddingHorizontal: padding, paddingVertical: backgroundColor ? GAP : 0 },
						!isStacked && [styles.beside, { justifyContent }],
					]}
				>
					<View>
						<InnerBlocks template={TEMPLATE} blockWidth={textWidth - 2 * padding} />
					</View>
				</View>
			</OnBackground>
			{!isMediaSelected && <PositionControls {...props} />}
		</View>
	);
}

export function PositionControls({ attributes, setAttributes }: MediaTextEditProps): ReactNode {
	const sides = [
		{ side: 'left', title: __('Show media on left'), icon: isRTL() ? pullRight : pullLeft },
		{ side: 'right', title: __('Show media on right'), icon: isRTL() ? pullLeft : pullRight },
	];
	return (
		<BlockControls>
			<ToolbarGroup>
				{sides.map(({ side, ...button }) => (
					<ToolbarButton
						key={side}
						{...button}
						isActive={attributes.mediaPosition === side}
						onClick={() => setAttributes({ mediaPosition: side })}
					/>
				))}
			</ToolbarGroup>
			<BlockVerticalAlignmentToolbar
				value={attributes.verticalAlignment as Place | undefined}
				onChange={(verticalAlignment) => setAttributes({ verticalAlignment })}
			/>
		</BlockControls>
	);
}

const styles = StyleSheet.create({ beside: { flex: 1 } });
