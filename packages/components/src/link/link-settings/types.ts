import type { ReactNode } from 'react';

import type { CellProps } from '../../controls/cell';
import type { PanelAction } from '../../sheet/panel-actions';

interface Labels {
	label: string;
	placeholder?: string;
}

/** The parts of the form: each is shown when it is there, with the texts of its owner. */
export interface LinkSettingsOptions {
	url: Partial<Labels> & {
		/** Takes the focus when it is shown, on iOS. */
		autoFocus?: boolean;
		/** An empty address becomes the one that was copied, if any. */
		autoFill?: boolean;
		/** Shown in place of the address, where that is picked. */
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
	/** Takes the attributes that have changed. */
	setAttributes: (attributes: LinkAttributes) => void;
	options: LinkSettingsOptions;
	/** A further stored address that can be picked, such as that of the linked picture itself. */
	ownURL?: string;
	/** Whether the settings are shown, where they have a sheet of their own. */
	isVisible?: boolean;
	onClose?: () => void;
	onEmptyURL?: () => void;
	/** Draws the rows as a page of a sheet instead of as a part of one. */
	withBottomSheet?: boolean;
	actions?: readonly PanelAction[];
	showIcon?: boolean;
}
