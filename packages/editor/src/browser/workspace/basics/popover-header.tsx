import {
	Button,
	__experimentalHStack as HStack,
	__experimentalHeading as Heading,
	__experimentalText as Text,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { closeSmall } from '@veltrane/icons';
import type { ReactNode } from 'react';

/** The position of popovers that the settings sidebar opens. */
export const BESIDE_SIDEBAR = { placement: 'left-start', offset: 36, shift: true } as const;

export interface PopoverHeaderProps {
	title: string;
	help?: string;
	onClose?: () => void;
	/** Controls before the button that closes the popover. */
	actions?: ReactNode;
}

export const PopoverHeader = ({ title, help, onClose, actions }: PopoverHeaderProps) => (
	<VStack spacing={1} className="block-editor-inspector-popover-header">
		<HStack>
			<Heading className="components-flex-block">{title}</Heading>
			{actions}
			{onClose && (
				<Button size="small" icon={closeSmall} aria-label={__('Close')} onClick={onClose} />
			)}
		</HStack>
		{help && <Text variant="muted">{help}</Text>}
	</VStack>
);
