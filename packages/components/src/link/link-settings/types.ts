import type { ReactNode } from 'react';

import type { CellProps } from '../../controls/cell';
import type { PanelAction } from '../../sheet/panel-actions';

interface Labels {
	label: string;
	placeholder?: string;
}

/** The parts of the form. Each part is shown if it is present, with the texts given here. */
export interface LinkSettingsOptions {
	url: Partial<Labels> & {
		/** Whether the field is focused when it is shown. Only iOS does this. */
		autoFocus?: boolean;
		/** Whether an empty address is filled with the URL on the clipboard, if there is one. */
		autoFill?: boolean;
		/** A text that is shown instead of the address, if the address is picked and not typed. */
		valueMask?: string;
	};
	linkLabel?: Labels;
	openInNewTab?: { label: string };
	linkRel?: Labels;
	footer?: { label: ReactNode; separatorType?: CellProps['separatorType'] };
}

export interface LinkAttributes {
	url?: string;
	label?: string;
	linkTarget?: string;
	rel?: string;
}

export interface LinkFormProps extends LinkAttributes {
	/** Called with new values for some or all of the attributes. */
	setAttributes: (attributes: LinkAttributes) => void;
	options: LinkSettingsOptions;
	/** Another stored address that the user can pick, such as the address of the linked picture itself. */
	ownURL?: string;
	/** Whether the settings are shown, if they have a sheet of their own. */
	isVisible?: boolean;
	onClose?: () => void;
	onEmptyURL?: () => void;
	/** Whether the rows make up a whole sheet with its own sections, instead of being part of one. */
	withBottomSheet?: boolean;
	actions?: readonly PanelAction[];
	showIcon?: boolean;
}
