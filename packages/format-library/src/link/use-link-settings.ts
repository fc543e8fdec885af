import { useRoute } from '@react-navigation/native';
import type { RouteProp } from '@react-navigation/native';
import { speak } from '@veltrane/a11y';
import { BottomSheetContext, readCopiedURL, useAddressInPicker } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import type { RichTextValue } from '@veltrane/rich-text';
import { prependHTTP } from '@veltrane/url';
import { isValidHref } from '@veltrane/url/link';
import { useContext, useEffect, useRef, useState } from 'react';
import { type LinkDraft, type LinkPlace, readLink, removeLink, writeLink } from './edit-link';

export interface LinkSettingsOptions {
	/** Whether the sheet is open. False as soon as the sheet begins to close. */
	isVisible: boolean;
	place: LinkPlace;
	onChange: (value: RichTextValue) => void;
	onClose: () => void;
}

/** Tells users of screen readers that a link was written to the text, and whether its address may be wrong. */
export function tellWritten(place: LinkPlace, address: string): void {
	const success = place.link ? __('Link edited.') : __('Link inserted');
	const warning = __('Warning: the link has been inserted but may have errors. Please test it.');
	speak(isValidHref(prependHTTP(address)) ? success : warning, 'assertive');
}

/** The parameters with which the link picker returns to the settings. */
interface Picked {
	inputValue: string;
	text?: string;
}

/**
 * Edits the link of a text in a sheet. The link is written to the text as soon as it has an address, and
 * removed as soon as the address is emptied. All other changes are written when the sheet closes. Each change
 * is applied to the text as it would be without the sheet.
 */
export function useLinkSettings({ isVisible, place, onChange, onClose }: LinkSettingsOptions) {
	const { params: picked } = useRoute<RouteProp<Record<string, Picked | undefined>>>();
	const { onHandleClosingBottomSheet } = useContext(BottomSheetContext);
	const before = readLink(place);
	/** The link that was last written to the text. */
	const written = useRef<LinkDraft | undefined>(place.link && before);

	const [copiedURL, setCopiedURL] = useState('');
	const [typedText, setText] = useState<string>();
	const text = typedText ?? before.text;
	const [opensInNewTab, setOpensInNewTab] = useState(before.opensInNewTab);
	const [lastPicked, setLastPicked] = useState(picked);
	if (picked !== lastPicked) {
		setLastPicked(picked);
		// A link around a picture alone has no text, and is given none.
		if (!text && (before.text || place.start === place.end)) {
			setText(picked?.text ?? '');
		}
	}
	const address = picked?.inputValue ?? (before.address || copiedURL);
	const [typed, onType] = useAddressInPicker();

	const write = () => {
		const draft: LinkDraft = { address: typed.current || address, text, opensInNewTab };
		if (isShallowEqual(draft, written.current)) {
			return;
		}
		written.current = draft;
		onChange(writeLink(place, draft));
		tellWritten(place, draft.address);
	};
	const remove = () => {
		if (written.current) {
			written.current = undefined;
			onChange(removeLink(place));
			speak(__('Link removed.'), 'assertive');
		}
	};
	const commit = useEvent(() => {
		// An anchor is a link without an address, to which other links lead. It is kept.
		const isWanted = (typed.current || address) !== '' || written.current?.address === '';
		return isWanted ? write() : remove();
	});

	useEffect(() => {
		const hasAddress = address !== '';
		if (isVisible && hasAddress !== Boolean(written.current?.address)) {
			commit();
		}
	}, [address, commit, isVisible]);

	useEffect(() => {
		onHandleClosingBottomSheet(commit);
	}, [commit, onHandleClosingBottomSheet]);

	useEffect(() => {
		// The copied address is suggested only for new links: merely opening the settings of a link must not
		// change its address.
		if (!place.link) {
			void readCopiedURL().then(setCopiedURL);
		}
	}, [place.link]);

	const leaveAfter = (change: () => void) => () => {
		change();
		onHandleClosingBottomSheet(null);
		onClose();
	};
	return {
		address,
		text,
		opensInNewTab,
		onType,
		setText,
		setOpensInNewTab,
		/** Writes the link, even one without an address, and closes the sheet. */
		submit: leaveAfter(write),
		/** Removes the link from the text and closes the sheet. */
		remove: leaveAfter(remove),
	};
}
