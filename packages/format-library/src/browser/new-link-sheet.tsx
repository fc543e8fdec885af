import { BottomSheet, LinkPicker, type PickedLink } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { readLink, writeLink } from '../link/edit-link';
import type { LinkFormatSheetProps } from '../link/link-format-sheet';
import { tellWritten } from '../link/use-link-settings';

/** Asks for the address of a new link. */
export function NewLinkSheet({
	isVisible,
	place,
	onChange,
	onClose,
	onDismiss,
}: LinkFormatSheetProps) {
	const insert = ({ url, title }: PickedLink) => {
		if (url) {
			const draft = readLink(place);
			const text = (place.start === place.end && title) || draft.text;
			onChange(writeLink(place, { ...draft, address: url, text }));
			tellWritten(place, url);
		}
		onClose();
	};
	return (
		<BottomSheet
			accessibilityLabel={__('Link settings')}
			isVisible={isVisible}
			onClose={onClose}
			onDismiss={onDismiss}
			hideHeader
			hasNavigation
			isFullScreen
		>
			<LinkPicker value="" onLinkPicked={insert} onCancel={onClose} />
		</BottomSheet>
	);
}
