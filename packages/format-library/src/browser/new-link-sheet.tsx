import { speak } from '@veltrane/a11y';
import { BottomSheet, LinkPicker, type PickedLink } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { prependHTTP } from '@veltrane/url';
import { isValidHref } from '@veltrane/url/link';
import { readLink, writeLink } from '../link/edit-link';
import type { LinkFormatSheetProps } from '../link/link-format-sheet';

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
			const warning = __(
				'Warning: the link has been inserted but may have errors. Please test it.',
			);
			speak(isValidHref(prependHTTP(url)) ? __('Link inserted') : warning, 'assertive');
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
