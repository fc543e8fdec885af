import { type BlockEditProps, BlockStyles, InspectorControls } from '@veltrane/block-editor';
import type { Block } from '@veltrane/blocks';
import { PanelBody, RangeControl, SubSheetRow, UnitControl } from '@veltrane/components';
import { useColors } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import {
	LAYOUT_CIRCLE,
	LAYOUT_STYLES,
	MAX_COLUMNS,
	MAX_ROUNDED_CORNERS,
	getActiveStyleName,
} from './layout/styles';
import type { TiledGalleryAttributes } from './schema';

interface SettingsProps extends BlockEditProps<TiledGalleryAttributes> {
	columns: number;
	images: readonly Block[];
}

export function TiledGallerySettings(props: SettingsProps): ReactNode {
	const { attributes, clientId, columns, images, setAttributes } = props;
	const { className, roundedCorners = 0 } = attributes;
	const { separator } = useColors();
	return (
		<InspectorControls>
			<PanelBody title={__('Tiled gallery settings', 'zephra')} />
			<PanelBody>
				<TiledGalleryStylePicker {...{ clientId, className }} url={images[0]?.attributes.url} />
			</PanelBody>
			<PanelBody>
				<UnitControl
					label={__('Columns', 'zephra')}
					min={1}
					max={MAX_COLUMNS}
					units={false}
					value={Math.min(columns, images.length)}
					onChange={(value) => setAttributes({ columns: value })}
				/>
			</PanelBody>
			{getActiveStyleName(LAYOUT_STYLES, className) !== LAYOUT_CIRCLE && (
				<PanelBody style={{ borderTopWidth: 1, borderTopColor: separator }}>
					<RangeControl
						label={__('Rounded corners', 'zephra')}
						min={0}
						max={MAX_ROUNDED_CORNERS}
						value={roundedCorners}
						onChange={(value) => setAttributes({ roundedCorners: value })}
					/>
				</PanelBody>
			)}
		</InspectorControls>
	);
}

interface StylePickerProps {
	clientId: string;
	className?: string;
	/** The address of the picture on which the styles are previewed. */
	url?: string;
}

function TiledGalleryStylePicker({ clientId, className, url }: StylePickerProps): ReactNode {
	const label = __('Gallery style', 'zephra');
	return (
		<SubSheetRow
			label={label}
			value={LAYOUT_STYLES.find(({ name }) => `is-style-${name}` === className)?.label ?? ''}
			separatorType="none"
			accessibilityLabel={label}
			accessibilityHint={__('Navigates to layout selection screen', 'zephra')}
		>
			<BlockStyles {...{ clientId, url }} />
		</SubSheetRow>
	);
}
