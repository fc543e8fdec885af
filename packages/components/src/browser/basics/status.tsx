import { speak } from '@veltrane/a11y';
import { __ } from '@veltrane/i18n';
import { closeSmall } from '@veltrane/icons';
import { clsx } from 'clsx';
import { type ReactNode, useEffect } from 'react';
import { getLabelText } from '../../basics/label-text';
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
	/** Called when the user closes the notice. Without this function, the notice has no button to close it. */
	onRemove?: () => void;
	className?: string;
	children?: ReactNode;
}

/** A message in a box, which is also announced to screen readers. */
export function Notice({ status = 'info', onRemove, className, children }: NoticeProps) {
	const text = getLabelText(children);
	const politeness = status === 'error' ? 'assertive' : 'polite';
	// Announces the text with `speak`, because a notice that was itself a live region would be silent: screen
	// readers announce only changes in a region that already exists.
	useEffect(() => {
		if (text) speak(text, politeness);
	}, [text, politeness]);
	return (
		<div className={clsx('components-notice', `is-${status}`, className)}>
			<div>{children}</div>
			{onRemove && <Button size="small" icon={closeSmall} label={__('Close')} onClick={onRemove} />}
		</div>
	);
}
