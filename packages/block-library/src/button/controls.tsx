import { BlockControls, InspectorControls } from '@veltrane/block-editor';
import {
	BottomSheetSelectControl,
	CSS_UNITS,
	type LinkAttributes,
	LinkSettingsNavigation,
	PanelBody,
	ToolbarButton,
	ToolbarGroup,
	UnitControl,
	filterUnitsWithSettings,
} from '@veltrane/components';
import { useRegistry } from '@veltrane/data/react';
import { __, _x } from '@veltrane/i18n';
import { link as linkIcon } from '@veltrane/icons';
import { type ReactNode, memo } from 'react';
import type { ButtonAttributes } from './index';
import { readRadius } from './size';

/** The screen with which the sheet of the link was opened, or undefined while the sheet is closed. */
export type LinkSheet = 'settings' | 'address' | undefined;

interface ButtonControlsProps extends Pick<
	ButtonAttributes,
	'url' | 'rel' | 'linkTarget' | 'style' | 'width'
> {
	setAttributes: (attributes: Partial<ButtonAttributes>) => void;
	linkSheet: LinkSheet;
	setLinkSheet: (sheet: LinkSheet) => void;
}

const WIDTHS = [25, 50, 75, 100].map((value) => ({ value, label: `${value}%` }));

/**
 * The toolbar and the sheets of the selected button. They are a component of their own, so that typing into
 * the label doesn't render them.
 */
export const ButtonControls = memo(function ButtonControls({
	url,
	rel,
	linkTarget,
	style,
	width,
	setAttributes,
	linkSheet,
	setLinkSheet,
}: ButtonControlsProps): ReactNode {
	const registry = useRegistry();
	const radius = readRadius(style?.border?.radius);
	const setRadius = (length: string) =>
		setAttributes({ style: { ...style, border: { ...style?.border, radius: length } } });
	const link = {
		url,
		rel,
		linkTarget,
		hasPicker: true,
		setAttributes: ({ label: _label, ...attributes }: LinkAttributes) => setAttributes(attributes),
		options: {
			url: { label: __('Button Link URL'), placeholder: __('Add URL'), autoFill: false },
			openInNewTab: { label: __('Open in new tab') },
			linkRel: {
				label: __('Link Rel'),
				placeholder: _x('None', 'Link rel attribute value placeholder'),
			},
		},
	};
	const closeLinkSheet = () => {
		setLinkSheet(undefined);
		registry.dispatch('core/edit-post')?.closeGeneralSidebar();
	};
	const removeLink = () => {
		setAttributes({ url: '', rel: '', linkTarget: '' });
		setLinkSheet(undefined);
	};
	return (
		<>
			<BlockControls>
				<ToolbarGroup>
					<ToolbarButton
						title={__('Edit link')}
						icon={linkIcon}
						isActive={Boolean(url)}
						onClick={() => setLinkSheet('settings')}
					/>
				</ToolbarGroup>
			</BlockControls>
			<LinkSettingsNavigation
				{...link}
				withBottomSheet
				showIcon
				isVisible={linkSheet !== undefined}
				startsInPicker={linkSheet === 'address'}
				onClose={closeLinkSheet}
				actions={url ? [{ label: __('Remove link'), onPress: removeLink }] : undefined}
			/>
			<InspectorControls>
				<PanelBody title={__('Border Settings')}>
					<UnitControl
						label={__('Border Radius')}
						min={0}
						max={50}
						value={radius.value}
						unit={radius.unit}
						units={filterUnitsWithSettings(['px', 'em', 'rem'], CSS_UNITS)}
						onChange={(value) => setRadius(`${value}${radius.unit}`)}
						onUnitChange={(unit) => setRadius(`${radius.value}${unit}`)}
					/>
				</PanelBody>
				<PanelBody title={__('Width Settings')}>
					<BottomSheetSelectControl<number | 'auto'>
						label={__('Button width')}
						options={[{ value: 'auto', label: __('Auto') }, ...WIDTHS]}
						value={width || 'auto'}
						onChange={(value) =>
							setAttributes({ width: value === 'auto' || value === width ? undefined : value })
						}
					/>
				</PanelBody>
				<PanelBody title={__('Link Settings')}>
					<LinkSettingsNavigation {...link} />
				</PanelBody>
			</InspectorControls>
		</>
	);
});
