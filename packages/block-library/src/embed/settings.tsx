import { InspectorControls } from '@veltrane/block-editor';
import {
	FooterMessageLink,
	LinkSettingsNavigation,
	PanelBody,
	ToggleControl,
} from '@veltrane/components';
import { store as coreStore } from '@veltrane/core-data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { isURL } from '@veltrane/url';
import { type ReactNode, memo, useRef, useState } from 'react';

interface EmbedUrlSettingsProps {
	value: string;
	/** The name of the provider or site whose address is asked for. */
	label: string;
	autoFocus?: boolean;
	isVisible?: boolean;
	withBottomSheet?: boolean;
	onClose?: () => void;
	/**
	 * Called with the entered address, which may be empty. If the entered text is no address, called with
	 * `value`.
	 */
	onSubmit: (url: string) => void;
}

/** A field for an address, in a sheet of its own or as a row of the settings. */
export function EmbedUrlSettings({
	value,
	label,
	autoFocus,
	onClose,
	onSubmit,
	...sheet
}: EmbedUrlSettingsProps): ReactNode {
	const registry = useRegistry();
	const [typed, setTyped] = useState<string>();
	// The form reports its text and closes before the next rendering, so the state isn't up to date when it
	// closes.
	const latest = useRef(typed);
	const type = (url?: string) => setTyped((latest.current = url));

	function submit() {
		const url = latest.current ?? value;
		const isValid = url === '' || url === value || isURL(url);
		if (!isValid) {
			registry
				.dispatch(noticesStore)
				.createErrorNotice(__('Invalid URL. Please enter a valid URL.'));
		}
		type(undefined);
		onSubmit(isValid ? url : value);
	}

	return (
		<LinkSettingsNavigation
			{...sheet}
			showIcon
			url={typed ?? value}
			setAttributes={({ url }) => type(url)}
			onClose={() => {
				onClose?.();
				if (!sheet.withBottomSheet) {
					submit();
				}
			}}
			onDismiss={submit}
			options={{
				url: {
					/* translators: %s: a provider of embeds, such as YouTube. */
					label: sprintf(__('%s link'), label),
					placeholder: __('Add link'),
					autoFocus,
					autoFill: true,
				},
				footer: {
					label: (
						<FooterMessageLink
							href={__('https://veltrane.example/documentation/article/embeds/')}
							value={__('Learn more about embeds')}
						/>
					),
					separatorType: 'topFullWidth',
				},
			}}
		/>
	);
}

interface EmbedSettingsPanelsProps {
	blockSupportsResponsive: boolean;
	allowResponsive: boolean;
	toggleResponsive: () => void;
	url: string;
	linkLabel: string;
	onEditURL: (url: string) => void;
}

export const EmbedSettingsPanels = memo(function EmbedSettingsPanels({
	blockSupportsResponsive,
	allowResponsive,
	toggleResponsive,
	url,
	linkLabel,
	onEditURL,
}: EmbedSettingsPanelsProps): ReactNode {
	const registry = useRegistry();
	const themeSupportsResponsive = useSelect(
		(select) => Boolean(select(coreStore).getThemeSupports()['responsive-embeds']),
		[],
	);
	return (
		<InspectorControls>
			{themeSupportsResponsive && blockSupportsResponsive && (
				<PanelBody title={__('Media settings')}>
					<ToggleControl
						label={__('Resize for smaller devices')}
						checked={allowResponsive}
						help={
							allowResponsive
								? __('This embed will preserve its aspect ratio when the browser is resized.')
								: __('This embed may not preserve its aspect ratio when the browser is resized.')
						}
						onChange={toggleResponsive}
					/>
				</PanelBody>
			)}
			<PanelBody title={__('Link settings')}>
				<EmbedUrlSettings
					value={url}
					label={linkLabel}
					onSubmit={(next) => {
						registry.dispatch('core/edit-post')?.closeGeneralSidebar();
						onEditURL(next);
					}}
				/>
			</PanelBody>
		</InspectorControls>
	);
});
