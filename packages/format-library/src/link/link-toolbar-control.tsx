import { type FormatEditProps, RichTextToolbarButton } from '@veltrane/block-editor';
import { __ } from '@veltrane/i18n';
import { link as linkIcon } from '@veltrane/icons';
import { isURL } from '@veltrane/url';
import { isValidHref } from '@veltrane/url/link';
import { type ComponentType, type ReactNode, useMemo, useState } from 'react';
import { useSheet } from '../use-sheet';
import { findLinkPlace, readLink, writeLink } from './edit-link';
import { LinkFormatSheet, type LinkFormatSheetProps } from './link-format-sheet';

interface LinkToolbarControlProps extends FormatEditProps {
	/**
	 * Renders the keyboard shortcuts of the button. `editAddress` does what a press of the button does, but if the text has
	 * a link, it leads to the link's address.
	 */
	renderKeys?: (editAddress: () => void) => ReactNode;
	/** The sheet that asks only for the address of a link. By default, this is the sheet with all its settings. */
	AddressSheet?: ComponentType<LinkFormatSheetProps>;
}

type LinkSheetProps = Parameters<typeof useSheet>[0] &
	Required<Pick<LinkToolbarControlProps, 'AddressSheet'>> & { hasSettings: boolean };

function LinkSheet({ AddressSheet, hasSettings, ...options }: LinkSheetProps): ReactNode {
	const { text, sheetProps } = useSheet(options);
	const place = useMemo(() => findLinkPlace(text), [text]);
	const Sheet = place.link && hasSettings ? LinkFormatSheet : AddressSheet;
	return <Sheet {...sheetProps} place={place} />;
}

/** The toolbar button that links the selected text or, if the text has a link, opens the link's settings. */
export function LinkToolbarControl({
	renderKeys,
	AddressSheet = LinkFormatSheet,
	...field
}: LinkToolbarControlProps): ReactNode {
	const { value, isActive, onChange } = field;
	const [sheet, setSheet] = useState<'settings' | 'address'>();

	const open = (screen: typeof sheet) => {
		const selected = findLinkPlace(value);
		const draft = readLink(selected);
		if (!selected.link && isURL(draft.text) && isValidHref(draft.text)) {
			onChange(writeLink(selected, { ...draft, address: draft.text }));
		} else {
			setSheet(screen);
		}
	};

	return (
		<>
			<RichTextToolbarButton
				name="link"
				icon={linkIcon}
				title={__('Link')}
				isActive={isActive}
				onClick={() => open('settings')}
				shortcutType="primary"
				shortcutCharacter="k"
			/>
			{renderKeys?.(() => open('address'))}
			{sheet && (
				<LinkSheet
					{...field}
					AddressSheet={AddressSheet}
					hasSettings={sheet === 'settings'}
					onEnd={() => setSheet(undefined)}
				/>
			)}
		</>
	);
}
