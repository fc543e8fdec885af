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
	/** Names a dialog that has no title. */
	contentLabel?: string;
	/** Called for Escape, its button and a press outside; the owner decides whether it goes. */
	onRequestClose: () => void;
	closeButtonLabel?: string;
	isDismissible?: boolean;
	/** Without it the dialog itself takes the focus, or the control in it that asks for it. */
	focusOnMount?: 'firstElement';
	size?: 'small' | 'medium' | 'large' | 'fill';
	role?: 'dialog' | 'alertdialog';
	className?: string;
	overlayClassName?: string;
	children?: ReactNode;
}

/** A dialog over the page. It holds the focus, and gives it back when it goes. */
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

/** A question with two answers. */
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
