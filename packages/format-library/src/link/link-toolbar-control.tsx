import { type FormatEditProps, RichTextToolbarButton } from '@veltrane/block-editor';
import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { link as linkIcon } from '@veltrane/icons';
import { isURL } from '@veltrane/url';
import { isValidHref } from '@veltrane/url/link';
import type { ReactNode } from 'react';
import { useSheet } from '../use-sheet';
import { findLinkPlace, type LinkPlace, readLink, writeLink } from './edit-link';
import { LinkFormatSheet } from './link-format-sheet';

interface LinkToolbarControlProps extends FormatEditProps {
	/**
	 * Renders the keyboard shortcuts of the button. `addLink` does what a press of the button does, but for a
	 * new link it opens the link picker at once, so that the user can go on to type the address. Only the
	 * browser edition passes this function.
	 */
	renderKeys?: (addLink: () => void) => ReactNode;
}

/** The toolbar button that links the selected text or, if the text has a link, opens the link's settings. */
export function LinkToolbarControl({
	value,
	isActive,
	onChange,
	contentRef,
	renderKeys,
}: LinkToolbarControlProps): ReactNode {
	const { subject, open, sheetProps } = useSheet<{ place: LinkPlace; asksForAddress: boolean }>(
		contentRef,
	);
	const change = useEvent(onChange);

	const addLink = (hasKeys: boolean) => {
		const selected = findLinkPlace(value);
		const draft = readLink(selected);
		if (!selected.link && isURL(draft.text) && isValidHref(draft.text)) {
			onChange(writeLink(selected, { ...draft, address: draft.text }));
		} else {
			open({ place: selected, asksForAddress: hasKeys && !selected.link });
		}
	};

	return (
		<>
			<RichTextToolbarButton
				name="link"
				icon={linkIcon}
				title={__('Link')}
				isActive={isActive}
				onClick={() => addLink(false)}
				shortcutType="primary"
				shortcutCharacter="k"
			/>
			{renderKeys?.(() => addLink(true))}
			{subject && (
				<LinkFormatSheet
					{...sheetProps}
					{...subject}
					isInBrowser={renderKeys !== undefined}
					onChange={change}
				/>
			)}
		</>
	);
}
