import { __ } from '@veltrane/i18n';
import { close } from '@veltrane/icons';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import * as Aria from 'react-aria-components';
import { Button } from '../basics/button';
import { HStack, VStack } from '../layout/box';
import { HandBack } from './hand-back';

export interface ModalProps {
	title?: string;
	/** The name of a dialog that has no title. */
	contentLabel?: string;
	/**
	 * Called at Escape, and when the close button or the page outside is pressed. The caller decides whether
	 * the dialog closes.
	 */
	onRequestClose: () => void;
	closeButtonLabel?: string;
	isDismissible?: boolean;
	/**
	 * "firstElement" gives the focus to the close button. Otherwise the dialog itself gets it, or a control
	 * inside that asks for the focus.
	 */
	focusOnMount?: 'firstElement';
	size?: 'small' | 'medium' | 'large' | 'fill';
	role?: 'dialog' | 'alertdialog';
	className?: string;
	overlayClassName?: string;
	children?: ReactNode;
}

/** A dialog over the page. It keeps the focus inside, and gives it back when it closes. */
export const Modal = ({
	title,
	contentLabel,
	onRequestClose,
	closeButtonLabel = __('Close'),
	isDismissible = true,
	focusOnMount,
	size = 'medium',
	role,
	className,
	overlayClassName,
	children,
}: ModalProps) => (
	<Aria.ModalOverlay
		isOpen
		isDismissable
		onOpenChange={() => onRequestClose()}
		className={clsx('components-modal__screen-overlay', overlayClassName)}
	>
		<Aria.Modal
			dir={Aria.useLocale().direction}
			className={clsx('components-modal__frame', `has-size-${size}`, className)}
		>
			<Aria.Dialog role={role} aria-label={contentLabel} className="components-modal__content">
				{title && (
					<div className="components-modal__header">
						<Aria.Heading slot="title" level={1}>
							{title}
						</Aria.Heading>
						{isDismissible && (
							<Button
								autoFocus={focusOnMount === 'firstElement'}
								icon={close}
								label={closeButtonLabel}
								showTooltip={false}
								onClick={onRequestClose}
							/>
						)}
					</div>
				)}
				{children}
			</Aria.Dialog>
		</Aria.Modal>
		<HandBack />
	</Aria.ModalOverlay>
);

export interface ConfirmDialogProps {
	isOpen?: boolean;
	onConfirm: () => void;
	onCancel: () => void;
	confirmButtonText?: string;
	cancelButtonText?: string;
	children?: ReactNode;
}

/** A dialog with a question that the user confirms or cancels. */
export const ConfirmDialog = ({
	isOpen = true,
	onConfirm,
	onCancel,
	confirmButtonText = __('OK'),
	cancelButtonText = __('Cancel'),
	children,
}: ConfirmDialogProps) =>
	isOpen && (
		<Modal
			role="alertdialog"
			size="small"
			contentLabel={typeof children === 'string' ? children : confirmButtonText}
			onRequestClose={onCancel}
		>
			<VStack spacing={6}>
				<div>{children}</div>
				<HStack justify="flex-end">
					<Button variant="tertiary" onClick={onCancel}>
						{cancelButtonText}
					</Button>
					<Button variant="primary" onClick={onConfirm}>
						{confirmButtonText}
					</Button>
				</HStack>
			</VStack>
		</Modal>
	);
