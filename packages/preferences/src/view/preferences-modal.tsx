import { __ } from '@veltrane/i18n';
import { useEffect, useId, useRef, type ReactNode } from 'react';

/** The dialog that holds the preferences; Escape and its button ask to close it. */
export function PreferencesModal({
	closeModal,
	children,
}: {
	closeModal: () => void;
	children?: ReactNode;
}) {
	const dialog = useRef<HTMLDialogElement>(null);
	const titleId = useId();
	useEffect(() => {
		const shown = dialog.current!;
		shown.showModal();
		return () => shown.close();
	}, []);
	return (
		<dialog
			ref={dialog}
			className="preferences-modal"
			aria-labelledby={titleId}
			onCancel={(event) => {
				// The owner decides whether it goes away.
				event.preventDefault();
				closeModal();
			}}
		>
			<header>
				<h1 id={titleId}>{__('Preferences')}</h1>
				<button type="button" onClick={closeModal}>
					{__('Close')}
				</button>
			</header>
			{children}
		</dialog>
	);
}

/** A titled group of preferences. */
export function PreferencesModalSection({
	title,
	description,
	children,
}: {
	title: string;
	description?: string;
	children?: ReactNode;
}) {
	return (
		<fieldset className="preferences-modal__section">
			<legend className="preferences-modal__section-legend">
				<h2 className="preferences-modal__section-title">{title}</h2>
				{description && <p className="preferences-modal__section-description">{description}</p>}
			</legend>
			<div className="preferences-modal__section-content">{children}</div>
		</fieldset>
	);
}
