import Clipboard from '@react-native-clipboard/clipboard';
import { type BlockEditProps, InspectorControls } from '@veltrane/block-editor';
import { mediumOf } from '@veltrane/block-editor/uploads';
import { PanelBody, SelectControl, TextControl, ToggleControl } from '@veltrane/components';
import { useColors } from '@veltrane/components/style';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { button, external, link } from '@veltrane/icons';
import { isOnPhone, isSafeAddress } from '@veltrane/url';
import { type ReactNode, useEffect, useState } from 'react';
import type { FileAttributes } from './index';

interface FileSettingsProps extends Pick<
	BlockEditProps<FileAttributes>,
	'attributes' | 'setAttributes'
> {
	/** Whether to show only the settings of the link. */
	isLinkOnly: boolean;
}

const COPIED_DURATION = 1500;

export function FileSettings({
	attributes,
	setAttributes,
	isLinkOnly,
}: FileSettingsProps): ReactNode {
	const { href: stored = '', id, showDownloadButton, textLinkTarget } = attributes;
	// The address may come from the block's comment, which no HTML filter has checked, and it becomes a link
	// here.
	const href = isSafeAddress(stored) ? stored : (attributes.textLinkHref ?? '');
	const { textLinkHref = href } = attributes;
	const { onSite } = mediumOf({ id, href });
	const page = useSelect(
		(select) =>
			onSite
				? (select(coreStore).getMedia(onSite) as { link?: string } | undefined)?.link
				: undefined,
		[onSite],
	);
	const destinations = page
		? [
				{ value: href, label: __('Media file') },
				{ value: page, label: __('Attachment page') },
			]
		: [{ value: href, label: __('URL') }];
	return (
		<InspectorControls>
			{!isLinkOnly && <PanelBody title={__('File block settings')} />}
			<PanelBody>
				<SelectControl
					icon={link}
					label={__('Link to')}
					value={textLinkHref}
					options={destinations}
					hideCancelButton
					onChange={(url) => setAttributes({ textLinkHref: url })}
				/>
				<ToggleControl
					icon={external}
					label={__('Open in new tab')}
					checked={textLinkTarget === '_blank'}
					onChange={(isOn) => setAttributes({ textLinkTarget: isOn ? '_blank' : undefined })}
				/>
				{!isLinkOnly && (
					<ToggleControl
						icon={button}
						label={__('Show download button')}
						checked={showDownloadButton}
						onChange={(isOn) => setAttributes({ href, showDownloadButton: isOn })}
					/>
				)}
				<CopyRow url={href} />
			</PanelBody>
		</InspectorControls>
	);
}

function CopyRow({ url }: { url: string }): ReactNode {
	const colors = useColors();
	const [isCopied, setIsCopied] = useState(false);
	useEffect(() => {
		const timer = isCopied ? setTimeout(() => setIsCopied(false), COPIED_DURATION) : undefined;
		return () => clearTimeout(timer);
	}, [isCopied]);
	const copy = () => {
		if (!isCopied) {
			Clipboard.setString(url);
			setIsCopied(true);
		}
	};
	return (
		<TextControl
			label={isCopied ? __('Copied!') : __('Copy file URL')}
			labelStyle={isCopied ? undefined : { color: colors.accent }}
			disabled={isOnPhone(url)}
			leftAlign
			onPress={copy}
		/>
	);
}
