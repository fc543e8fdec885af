import { RichTextShortcut } from '@veltrane/block-editor/browser';
import type { ComponentProps, ReactNode } from 'react';
import { ButtonEdit as PhoneButtonEdit } from '../button/edit';

/** A button whose link is edited by the keys that make a link in other texts. */
export const ButtonEdit = (props: ComponentProps<typeof PhoneButtonEdit>): ReactNode => (
	<PhoneButtonEdit
		{...props}
		renderKeys={(editLink) => <RichTextShortcut type="primary" character="k" onUse={editLink} />}
	/>
);
