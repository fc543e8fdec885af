import { Button, __experimentalHStack as HStack } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';

export interface FormButtonsProps {
	label: string;
	onCancel: () => void;
	/** Without it, the button submits its form. */
	onConfirm?: () => void;
	isBusy?: boolean;
	isDisabled?: boolean;
}

/** The two buttons at a dialog's end. Work that was confirmed can't be cancelled. */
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
