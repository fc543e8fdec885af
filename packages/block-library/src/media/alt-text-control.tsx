import { BottomSheetTextControl, FooterMessageLink } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { textColor } from '@veltrane/icons';
import type { ReactNode } from 'react';

interface AltTextControlProps {
	value: string | undefined;
	onChange: (text: string) => void;
}

/** A row of the settings for the alternative text of a picture. */
export const AltTextControl = ({ value, onChange }: AltTextControlProps): ReactNode => (
	<BottomSheetTextControl
		icon={textColor}
		label={__('Alt Text')}
		initialValue={value}
		placeholder={__('Add alt text')}
		onChange={onChange}
		footerNote={<AltTextNote />}
	/>
);

const AltTextNote = (): ReactNode => (
	<>
		{__('Describe the purpose of the image. Leave empty if decorative.')}{' '}
		<FooterMessageLink
			/* translators: the address of a page that helps to write alt texts; a translation may name another one. */
			href={__('https://www.w3.org/WAI/tutorials/images/decision-tree/')}
			value={__('What is alt text?')}
		/>
	</>
);
