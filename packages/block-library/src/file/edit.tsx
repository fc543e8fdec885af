import {
	type BlockEditProps,
	MEDIA_TYPE_ANY,
	MediaPlaceholder,
	MediaUpload,
	MediaUploadProgress,
	RichText,
	getFileAttributes,
	offerUploadOptions,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import { ToolbarButton, UploadProblemLine } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { useRegistry, useSelect } from '@veltrane/data/react';
import type { PickedMedia } from '@veltrane/host';
import { __, _x } from '@veltrane/i18n';
import { file as icon, link } from '@veltrane/icons';
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, TouchableWithoutFeedback, View } from 'react-native';
import { ReplaceButton } from '../media/replace-button';
import { useIsJustInserted } from '../media/selection';
import { DownloadButton } from './download-button';
import type { FileAttributes } from './index';
import { FileSettings } from './settings';

type FileEditProps = BlockEditProps<FileAttributes>;

const ALLOWED_MEDIA_TYPES = [MEDIA_TYPE_ANY];

/**
 * Fills in the label when the download button appears without one. If the user deletes the label, it stays
 * empty.
 */
function useDefaultButtonText({ attributes, clientId }: FileEditProps): void {
	const derive = useDerivedAttributes(clientId);
	const hasButton = Boolean(attributes.href) && attributes.showDownloadButton;
	const fillIn = useEvent(() => {
		if (hasButton && RichText.isEmpty(attributes.downloadButtonText)) {
			derive({ downloadButtonText: _x('Download', 'button label') });
		}
	});
	useEffect(fillIn, [fillIn, hasButton]);
}

/**
 * Returns whether the block's settings are limited to those of the link, and a function that opens the
 * settings with this limit.
 */
function useLinkSettings(isSelected: boolean) {
	const registry = useRegistry();
	const [isLinkOnly, setIsLinkOnly] = useState(false);
	const isOpen = useSelect(
		(select) => isSelected && Boolean(select('core/edit-post')?.isEditorSidebarOpened()),
		[isSelected],
	);
	useEffect(() => (isOpen ? () => setIsLinkOnly(false) : undefined), [isOpen]);
	const open = () => {
		setIsLinkOnly(true);
		registry.dispatch('core/edit-post')?.openGeneralSidebar('edit-post/block');
	};
	return [isLinkOnly, open] as const;
}

export function FileEdit(props: FileEditProps): ReactNode {
	const { attributes, clientId, isSelected, setAttributes } = props;
	const { align, fileName, href, id } = attributes;
	const isJustInserted = useIsJustInserted(clientId, isSelected);
	const [isLinkOnly, openLinkSettings] = useLinkSettings(isSelected);
	useDefaultButtonText(props);
	const sources = {
		allowedTypes: ALLOWED_MEDIA_TYPES,
		onSelect: ({ id: pickedId, title, url }: PickedMedia) =>
			setAttributes({
				...getFileAttributes({ url, title }),
				id: pickedId,
				// `displayPreview` is removed unless the file is a PDF, since pages can show only PDFs. The
				// title is checked too, because addresses on Android don't contain the type of a file.
				...(!/\.pdf\b/i.test(`${url} ${title}`) && { displayPreview: undefined }),
			}),
	};
	if (!href) {
		return (
			<MediaPlaceholder
				{...sources}
				icon={icon}
				labels={{ title: __('File'), instructions: __('Choose a file') }}
				className="no-block-outline"
				onFocus={props.onFocus}
				autoOpenMediaUpload={isJustInserted}
			/>
		);
	}

	const press = (isUploadFailed: boolean, chooseAgain: () => void) => () => {
		if (!isSelected) return;
		// A file without an id hasn't been accepted by the host. Instead of retrying the upload, the user has to
		// choose the file again: its name alone doesn't tell whether its content may be published.
		if (id) offerUploadOptions(id, href);
		else if (isUploadFailed) chooseAgain();
	};
	const side = align === 'left' || align === 'center' || align === 'right' ? align : undefined;
	return (
		<MediaUpload
			{...sources}
			isReplacingMedia
			render={({ open, getMediaOptions }) => (
				<MediaUploadProgress
					mediaId={id}
					coverUrl={href}
					progressBarStyle={styles.progressBar}
					renderContent={({ isUploadFailed, isUploadInProgress, retryMessage }) => (
						<TouchableWithoutFeedback
							accessible={!isSelected}
							disabled={!isSelected}
							onPress={press(isUploadFailed, open)}
						>
							<View testID="file-edit-container" style={styles.block}>
								{!isUploadInProgress && (
									<ReplaceButton title={__('Edit file')} onClick={open}>
										<ToolbarButton title={__('Link To')} icon={link} onClick={openLinkSettings} />
									</ReplaceButton>
								)}
								{isSelected && getMediaOptions()}
								{isSelected && (
									<FileSettings
										attributes={attributes}
										setAttributes={setAttributes}
										isLinkOnly={isLinkOnly}
									/>
								)}
								<RichText
									identifier="fileName"
									tagName="p"
									placeholder={__('File name')}
									value={fileName}
									onChange={(html) => setAttributes({ fileName: html })}
									onTap={press(isUploadFailed, open)}
									textAlign={side}
									withoutInteractiveFormatting
									__unstableMobileNoFocusOnMount
									deleteEnter
								/>
								{isUploadFailed && <UploadProblemLine message={retryMessage} />}
								{attributes.showDownloadButton && (
									<DownloadButton
										text={attributes.downloadButtonText}
										onChange={(html) => setAttributes({ downloadButtonText: html })}
										onTap={press(isUploadFailed, open)}
										side={side}
										isDimmed={isUploadInProgress || isUploadFailed}
									/>
								)}
							</View>
						</TouchableWithoutFeedback>
					)}
				/>
			)}
		/>
	);
}

const styles = StyleSheet.create({
	block: { gap: 8, paddingTop: 6 },
	// Keeps the bar off the file's name.
	progressBar: { top: -4 },
});
