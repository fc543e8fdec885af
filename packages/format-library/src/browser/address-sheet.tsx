import { BottomSheet, LinkPicker, type PickedLink } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { useRef } from 'react';
import { readLink, removeLink, writeLink } from '../link/edit-link';
import type { LinkFormatSheetProps } from '../link/link-format-sheet';
import { tellWritten } from '../link/use-link-settings';

/**
 * Asks for the address of a link. A typed address is also taken over by a click beside the sheet, but not by the Escape
 * key. Whoever confirms an emptied address removes the link, but an anchor, which never had one, stays.
 */
export function AddressSheet({
	isVisible,
	place,
	onChange,
	onClose,
	onDismiss,
}: LinkFormatSheetProps) {
	const typed = useRef('');
	const draft = readLink(place);
	const pick = ({ url, title }: PickedLink) => {
		if (url) {
			const text = (place.start === place.end && title) || draft.text;
			onChange(writeLink(place, { ...draft, address: url, text }));
			tellWritten(place, url);
		} else if (draft.address) {
			onChange(removeLink(place));
		}
		onClose();
	};
	const leave = () => {
		// The sheet also calls this once it has disappeared.
		if (!isVisible) return;
		if (typed.current) pick({ url: typed.current });
		else onClose();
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
				value={draft.address}
				onType={(address) => {
					typed.current = address;
				}}
				onLinkPicked={pick}
				onCancel={onClose}
			/>
		</BottomSheet>
	);
}
