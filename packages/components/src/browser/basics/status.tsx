import { __ } from '@veltrane/i18n';
import { closeSmall } from '@veltrane/icons';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import { Button } from './button';

export const Spinner = ({ className }: { className?: string }) => (
	<span
		role="progressbar"
		aria-label={__('Loading…')}
		className={clsx('components-spinner', className)}
	/>
);

export interface NoticeProps {
	status?: 'info' | 'success' | 'warning' | 'error';
	/** Gives it a button that closes it. */
	onRemove?: () => void;
	className?: string;
	children?: ReactNode;
}

/** A message in a box, which screen readers announce. */
export const Notice = ({ status = 'info', onRemove, className, children }: NoticeProps) => (
	<div
		role={status === 'error' ? 'alert' : 'status'}
		className={clsx('components-notice', `is-${status}`, className)}
	>
		<div>{children}</div>
		{onRemove && <Button size="small" icon={closeSmall} label={__('Close')} onClick={onRemove} />}
	</div>
);
