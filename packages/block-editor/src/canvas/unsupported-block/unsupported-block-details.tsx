import { getBlockType } from '@veltrane/blocks';
import { ExplanationSheet, type IconSource, type PanelAction } from '@veltrane/components';
import { applyFilters } from '@veltrane/hooks';
import { actionButtons, sendActionButtonPressedAction } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useRef } from 'react';
import { useUnsupportedEditorCapabilities } from './use-unsupported-editor-capabilities';

export interface UnsupportedBlockDetailsProps {
	clientId: string;
	showSheet: boolean;
	onCloseSheet: () => void;
	/** The name of the block that the host shows in its web editor, instead of the title of the block's type. */
	customBlockTitle?: string;
	icon?: IconSource;
	title: string;
	description?: string;
	/** The label of the button that opens the web editor, instead of the default one. */
	actionButtonLabel?: string;
	/** Further actions for the block. */
	customActions?: readonly PanelAction[];
}

/**
 * The delay, in milliseconds, after which the sheet's window is gone. The host can't open a screen of its own
 * before that.
 */
const HOST_DELAY = 100;

/** A sheet that explains why a block can't be edited here, and offers actions for it. */
export function UnsupportedBlockDetails({
	clientId,
	showSheet,
	onCloseSheet,
	customBlockTitle = '',
	icon,
	title,
	description = '',
	actionButtonLabel,
	customActions = [],
}: UnsupportedBlockDetailsProps): ReactNode {
	const {
		blockName,
		canEnableUnsupportedBlockEditor,
		isEditableInUnsupportedBlockEditor,
		isUnsupportedBlockEditorSupported,
		openWebEditor,
	} = useUnsupportedEditorCapabilities(clientId);
	const afterwards = useRef<() => void>(undefined);

	const leaveFor = (openHostScreen: () => void) => () => {
		afterwards.current = openHostScreen;
		onCloseSheet();
	};
	const finish = () => {
		if (afterwards.current) {
			setTimeout(afterwards.current, HOST_DELAY);
			afterwards.current = undefined;
		}
	};

	const note = applyFilters('native.unsupported_block_details_extra_note', description, blockName);
	const webAction = {
		label:
			actionButtonLabel ??
			applyFilters(
				'native.unsupported_block_details_web_editor_action',
				__('Edit using web editor'),
			),
		onPress: leaveFor(
			isUnsupportedBlockEditorSupported
				? () => openWebEditor(customBlockTitle || getBlockType(blockName)?.title || blockName)
				: () => sendActionButtonPressedAction(actionButtons.missingBlockAlertActionButton),
		),
	};
	const hasWebAction =
		isEditableInUnsupportedBlockEditor &&
		(isUnsupportedBlockEditorSupported || canEnableUnsupportedBlockEditor);
	const actions = [
		...(hasWebAction ? [webAction] : []),
		...customActions,
		{ label: __('Dismiss'), onPress: onCloseSheet },
	];
	return (
		<ExplanationSheet
			isVisible={showSheet}
			onClose={onCloseSheet}
			onModalHide={finish}
			icon={icon}
			title={title}
			description={isEditableInUnsupportedBlockEditor ? note : undefined}
			actions={actions}
		/>
	);
}
