import { BottomSheet, LinkPicker, type PickedLink } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { useRef } from 'react';
import { readLink, writeLink } from '../link/edit-link';
import type { LinkFormatSheetProps } from '../link/link-format-sheet';
import { tellWritten } from '../link/use-link-settings';

/**
 * Asks for the address of a new link. A typed address is also taken over by a click beside the sheet, but not
 * by the Escape key.
 */
export function NewLinkSheet({
	isVisible,
	place,
	onChange,
	onClose,
	onDismiss,
}: LinkFormatSheetProps) {
	const typed = useRef('');
	const insert = ({ url, title }: PickedLink) => {
		if (url) {
			const draft = readLink(place);
			const text = (place.start === place.end && title) || draft.text;
			onChange(writeLink(place, { ...draft, address: url, text }));
			tellWritten(place, url);
		}
		onClose();
	};
	const leave = () => {
		// The sheet also calls this once it has disappeared.
		if (isVisible) insert({ url: typed.current });
	};
	return (
		<BottomSheet
			accessibilityLabel={__('Link settings')}
			isVisible={isVisible}
			onClose={leave}
			onRequestClose={onClose}
			onDismiss={onDismiss}
			hideHeader
			hasNavigation
			isFullScreen
		>
			<LinkPicker
				value=""
				onType={(address) => {
					typed.current = address;
				}}
				onLinkPicked={insert}
				onCancel={onClose}
			/>
		</BottomSheet>
	);
}
