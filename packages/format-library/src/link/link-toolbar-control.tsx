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
	/** Draws what else does the same as the button. */
	renderKeys?: (addLink: () => void) => ReactNode;
}

/** The button that links the selected text, or opens the settings of the link there. */
export function LinkToolbarControl({
	value,
	isActive,
	onChange,
	contentRef,
	renderKeys,
}: LinkToolbarControlProps): ReactNode {
	const { subject: place, open, sheetProps } = useSheet<LinkPlace>(contentRef);
	const change = useEvent(onChange);

	const addLink = () => {
		const selected = findLinkPlace(value);
		const draft = readLink(selected);
		if (!selected.link && isURL(draft.text) && isValidHref(draft.text)) {
			onChange(writeLink(selected, { ...draft, address: draft.text }));
		} else {
			open(selected);
		}
	};

	return (
		<>
			<RichTextToolbarButton
				name="link"
				icon={linkIcon}
				title={__('Link')}
				isActive={isActive}
				onClick={addLink}
				shortcutType="primary"
				shortcutCharacter="k"
			/>
			{renderKeys?.(addLink)}
			{place && <LinkFormatSheet {...sheetProps} place={place} onChange={change} />}
		</>
	);
}
