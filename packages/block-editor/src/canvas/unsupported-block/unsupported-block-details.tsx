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
	/** What the host is to call the block, in place of its type's title. */
	customBlockTitle?: string;
	icon?: IconSource;
	title: string;
	description?: string;
	/** In place of the usual words for the way to the web editor. */
	actionButtonLabel?: string;
	/** What else can be done about the block. */
	customActions?: readonly PanelAction[];
}

/** The host's screens can only come once the window of the sheet has gone for good. */
const HOST_DELAY = 100;

/** Says why a block can't be edited here, and what can be done about it. */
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
