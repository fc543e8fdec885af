/*
 * Frames the preferences in a large modal and groups them under headings. The dialog holds no open
 * or closed state: it passes `closeModal` on, and the component that renders it decides whether it
 * stays.
 */
import { Modal } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import './preferences.css';

/** The preferences dialog. `closeModal` is called when the user presses Escape or the close button. */
export function PreferencesModal({
	closeModal,
	children,
}: {
	closeModal: () => void;
	children?: ReactNode;
}) {
	return (
		<Modal
			className="preferences-modal"
			size="large"
			title={__('Preferences')}
			onRequestClose={closeModal}
		>
			{children}
		</Modal>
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
	// The legend gives the fieldset its accessible name, so the title and the description must
	// both stay inside it to be announced with the group.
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
