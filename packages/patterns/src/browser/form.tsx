import {
	Button,
	__experimentalHStack as HStack,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { type RecordKey, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { type ReactNode, type SyntheticEvent, useState } from 'react';
import { PATTERN_TYPES } from '../constants';

interface FormProps {
	confirmLabel: string;
	onSubmit: () => Promise<void>;
	onClose: () => void;
	children: ReactNode;
}

/** A form with the given fields above its two buttons. It can't be submitted again while it is being sent. */
export function Form({ confirmLabel, onSubmit, onClose, children }: FormProps) {
	const [isBusy, setIsBusy] = useState(false);
	async function submit(event: SyntheticEvent): Promise<void> {
		event.preventDefault();
		if (isBusy) return;
		setIsBusy(true);
		await onSubmit();
		setIsBusy(false);
	}
	return (
		<VStack as="form" spacing={5} onSubmit={submit}>
			{children}
			<HStack justify="flex-end">
				<Button variant="tertiary" onClick={onClose}>
					{__('Cancel')}
				</Button>
				<Button variant="primary" type="submit" isBusy={isBusy} aria-disabled={isBusy}>
					{confirmLabel}
				</Button>
			</HStack>
		</VStack>
	);
}

/**
 * Shows a notice with the reason why the site has refused a pattern. Without an id, it is about a new
 * pattern.
 */
export function tellRefusal(registry: Registry, id?: RecordKey): void {
	const error = registry
		.select(coreStore)
		.getLastEntitySaveError('postType', PATTERN_TYPES.user, id) as Partial<Error> | undefined;
	registry
		.dispatch(noticesStore)
		.createErrorNotice(error?.message ?? __('Saving failed.'), { type: 'snackbar' });
}
