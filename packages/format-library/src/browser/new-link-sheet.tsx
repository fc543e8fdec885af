import { speak } from '@veltrane/a11y';
import { BottomSheet, LinkPicker, type PickedLink } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { prependHTTP } from '@veltrane/url';
import { isValidHref } from '@veltrane/url/link';
import { readLink, writeLink } from '../link/edit-link';
import type { LinkFormatSheetProps } from '../link/link-format-sheet';

/** Asks for the address of a new link, and gives the focus back to the text. */
export function NewLinkSheet({
	isVisible,
	place,
	onChange,
	onClose,
	onDismiss,
}: LinkFormatSheetProps) {
	const close = () => {
		onClose();
		// After a key, the next letter may follow at once, and is meant for the text. After a click, the sheet
		// takes its time to disappear, as a second click must not reach the page.
		if (window.event instanceof KeyboardEvent) onDismiss();
	};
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
		close();
	};
	return (
		<BottomSheet
			accessibilityLabel={__('Link settings')}
			isVisible={isVisible}
			onClose={close}
			onDismiss={onDismiss}
			hideHeader
			hasNavigation
			isFullScreen
		>
			<LinkPicker value="" onLinkPicked={insert} onCancel={close} />
		</BottomSheet>
	);
}
