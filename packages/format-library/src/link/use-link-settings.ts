import { useRoute } from '@react-navigation/native';
import type { RouteProp } from '@react-navigation/native';
import { speak } from '@veltrane/a11y';
import { BottomSheetContext, readCopiedURL } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import type { RichTextValue } from '@veltrane/rich-text';
import { prependHTTP } from '@veltrane/url';
import { isValidHref } from '@veltrane/url/link';
import { useContext, useEffect, useRef, useState } from 'react';
import { type LinkDraft, type LinkPlace, readLink, removeLink, writeLink } from './edit-link';

export interface LinkSettingsOptions {
	/** Whether the sheet is open, not about to go. */
	isVisible: boolean;
	place: LinkPlace;
	onChange: (value: RichTextValue) => void;
	onClose: () => void;
}

/** What the link picker comes back with. */
interface Picked {
	inputValue: string;
	text?: string;
}

/**
 * The link that a sheet edits. It comes into the text as soon as it has an address, and leaves it
 * with that; all other changes are written when the sheet closes. Each time the text is made anew
 * from the one that the sheet was opened on.
 */
export function useLinkSettings({ isVisible, place, onChange, onClose }: LinkSettingsOptions) {
	const { params: picked } = useRoute<RouteProp<Record<string, Picked | undefined>>>();
	const { onHandleClosingBottomSheet } = useContext(BottomSheetContext);
	const [before] = useState(() => readLink(place));
	/** The link that the text has by now. */
	const written = useRef<LinkDraft | undefined>(place.link && before);

	const [copiedURL, setCopiedURL] = useState('');
	const [text, setText] = useState(before.text);
	const [opensInNewTab, setOpensInNewTab] = useState(before.opensInNewTab);
	const [lastPicked, setLastPicked] = useState(picked);
	if (picked !== lastPicked) {
		setLastPicked(picked);
		// A link round a picture alone has no text and needs none.
		if (!text && (before.text || place.start === place.end)) {
			setText(picked?.text ?? '');
		}
	}
	const address = picked?.inputValue ?? (before.address || copiedURL);
	const draft: LinkDraft = { address, text, opensInNewTab };

	const write = () => {
		if (isShallowEqual(draft, written.current)) {
			return;
		}
		written.current = draft;
		onChange(writeLink(place, draft));
		const success = place.link ? __('Link edited.') : __('Link inserted');
		const warning = __('Warning: the link has been inserted but may have errors. Please test it.');
		speak(isValidHref(prependHTTP(address)) ? success : warning, 'assertive');
	};
	const remove = () => {
		if (written.current) {
			written.current = undefined;
			onChange(removeLink(place));
			speak(__('Link removed.'), 'assertive');
		}
	};
	const commit = useEvent(() => {
		// An anchor has no address, and is there for others to link to.
		const isWanted = address !== '' || written.current?.address === '';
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
		// A text that is linked already doesn't take another address by being looked at.
		if (!place.link) {
			void readCopiedURL().then(setCopiedURL);
		}
	}, [place]);

	const leaveAfter = (change: () => void) => () => {
		change();
		onHandleClosingBottomSheet(null);
		onClose();
	};
	return {
		...draft,
		setText,
		setOpensInNewTab,
		/** Writes the link, even one without an address, and closes the sheet. */
		submit: leaveAfter(write),
		/** Takes the link out of the text and closes the sheet. */
		remove: leaveAfter(remove),
	};
}
