import { useEvent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { isSafeAddress, isURL } from '@veltrane/url';
import { toHref } from '@veltrane/url/link';
import { useContext, useEffect, useRef, useState } from 'react';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { readCopiedURL } from '../link-picker';
import type { LinkFormProps } from './types';

/** Keeps a text that the user can edit, and resets it whenever `value` changes. */
function useDraft(value = '') {
	const [draft, setDraft] = useState({ of: value, text: value });
	if (draft.of !== value) {
		setDraft({ of: value, text: value });
	}
	return [draft.text, (text: string) => setDraft({ of: value, text })] as const;
}

interface LinkDraftOptions extends LinkFormProps {
	/** The address that the user last picked; absent if none was picked. */
	urlValue?: string;
}

/**
 * Keeps the texts of a link while the user edits them. They become the link's attributes when the form is
 * submitted or its sheet closes, and only if one of them has changed.
 */
export function useLinkDraft({
	url = '',
	label = '',
	rel = '',
	urlValue,
	ownURL,
	options,
	isVisible = false,
	setAttributes,
	onClose,
	onEmptyURL,
}: LinkDraftOptions) {
	const [urlText, setURLText] = useDraft(url);
	const [labelText, setLabelText] = useDraft(label);
	const [relText, setRelText] = useDraft(rel);
	const isSubmitted = useRef(false);
	const { onHandleClosingBottomSheet } = useContext(BottomSheetContext);
	const isSidebarOpened = useSelect(
		(select): boolean => Boolean(select('core/edit-post')?.isEditorSidebarOpened()),
		[],
	);

	// A stored address is kept unchanged, even if the same text would become another address when typed.
	const toAddress = (text: string) =>
		text === url || (text === ownURL && isSafeAddress(text)) ? text : toHref(text);

	const commit = useEvent(() => {
		const nextURL = toAddress(urlText);
		if (nextURL !== url || labelText !== label || relText !== rel) {
			setAttributes({ url: nextURL, label: labelText, rel: relText });
		}
	});

	const submit = useEvent(() => {
		if (!isSubmitted.current) {
			isSubmitted.current = true;
			commit();
			onClose?.();
		}
	});

	// The sheet calls only one function when it closes. So the form sets its function again after every edit,
	// and the form that was edited last is submitted.
	useEffect(() => {
		onHandleClosingBottomSheet(submit);
	}, [onHandleClosingBottomSheet, submit, urlText, labelText, relText]);

	const fill = useEvent((copiedURL: string) => {
		if (copiedURL && !url && !urlText) {
			setAttributes({ url: copiedURL });
		}
	});
	const show = useEvent(() => {
		isSubmitted.current = false;
		if (options.url.autoFill && !url) {
			void readCopiedURL().then(fill);
		}
	});
	const isShown = isVisible || isSidebarOpened;
	const wasSidebarOpened = useRef(isSidebarOpened);
	useEffect(() => {
		if (isShown) {
			show();
		}
		if (wasSidebarOpened.current && !isSidebarOpened) {
			commit();
		}
		wasSidebarOpened.current = isSidebarOpened;
	}, [commit, isShown, isSidebarOpened, isVisible, show]);

	const takePicked = useEvent((picked: string) => {
		if (!picked) {
			onEmptyURL?.();
		}
		const nextURL = toAddress(picked);
		if (nextURL !== url) {
			setAttributes({ url: nextURL });
		}
	});
	useEffect(() => {
		if (urlValue !== undefined) {
			takePicked(urlValue);
		}
	}, [takePicked, urlValue]);

	const typeInto = (setText: (text: string) => void) => (text: string) => {
		isSubmitted.current = false;
		setText(text);
	};
	return {
		urlText,
		labelText,
		relText,
		setURLText: typeInto((text) => {
			// The field may have been filled from the clipboard just now. Who expects it to be empty pastes an address behind.
			const added = urlText === url && text.startsWith(url) ? text.slice(url.length) : '';
			setURLText(isURL(added) ? added : text);
			if (!text) {
				onEmptyURL?.();
			}
		}),
		setLabelText: typeInto(setLabelText),
		setRelText: typeInto(setRelText),
		submit,
	};
}
