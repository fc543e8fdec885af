import { speak } from '@veltrane/a11y';
import { type FormatEditProps, useBlockEditContext } from '@veltrane/block-editor';
import { RichTextShortcut } from '@veltrane/block-editor/browser';
import { __ } from '@veltrane/i18n';
import { findLinkPlace, removeLink } from '../link/edit-link';
import { LinkToolbarControl } from '../link/link-toolbar-control';
import { AddressSheet } from './address-sheet';

/** The phone's link button, with keyboard shortcuts and a shorter way to a new link. */
export function LinkEdit(props: FormatEditProps) {
	// The post's title is edited outside any block, and can't have links.
	const isInBlock = useBlockEditContext().clientId !== undefined;
	const remove = () => {
		const place = findLinkPlace(props.value);
		if (!place.link) return;
		props.onChange(removeLink(place));
		speak(__('Link removed.'), 'assertive');
	};
	return (
		<LinkToolbarControl
			{...props}
			AddressSheet={AddressSheet}
			renderKeys={(editAddress) =>
				isInBlock && (
					<>
						<RichTextShortcut type="primary" character="k" onUse={editAddress} />
						<RichTextShortcut type="primaryShift" character="k" onUse={remove} />
					</>
				)
			}
		/>
	);
}
