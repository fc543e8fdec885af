import { Button, __experimentalHStack as HStack } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';

export interface FormButtonsProps {
	label: string;
	onCancel: () => void;
	/** Called when the user confirms. Without this function, the button submits the form that contains it. */
	onConfirm?: () => void;
	isBusy?: boolean;
	isDisabled?: boolean;
}

/**
 * The two buttons at the end of a dialog. While the confirmed work runs, "Cancel" is disabled. In a form it
 * still closes the dialog, but doesn't stop the work.
 */
export const FormButtons = ({
	label,
	onCancel,
	onConfirm,
	isBusy,
	isDisabled,
}: FormButtonsProps) => (
	<HStack justify="flex-end">
		<Button variant="tertiary" aria-disabled={isBusy && Boolean(onConfirm)} onClick={onCancel}>
			{__('Cancel')}
		</Button>
		<Button
			variant="primary"
			type={onConfirm ? 'button' : 'submit'}
			isBusy={isBusy}
			aria-disabled={isBusy || isDisabled}
			onClick={onConfirm}
		>
			{label}
		</Button>
	</HStack>
);
