/*
 * Shows the preferences in a native modal `dialog`, which it opens on mounting and closes on
 * unmounting. Escape and the button both end in `closeModal`, and the owner closes the dialog by
 * no longer rendering it.
 */
import { usePreferredColorScheme } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { useEffect, useId, useRef, type ReactNode } from 'react';
import { styles } from './styles';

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
	const colorScheme = usePreferredColorScheme();
	// `showModal` needs the element in the document, so it waits for the effect. Setting the
	// `open` attribute instead would show the dialog without making the page behind it inert.
	// Closing in the cleanup lets the effect run again, as it does in React's strict mode.
	useEffect(() => {
		// Kept in a variable because React has already cleared the ref when the cleanup runs on
		// unmounting.
		const shown = dialog.current!;
		shown.showModal();
		return () => shown.close();
	}, []);
	return (
		<dialog
			ref={dialog}
			className="preferences-modal"
			style={{ ...styles.dialog, colorScheme }}
			aria-labelledby={titleId}
			onCancel={(event) => {
				// The owner decides whether it goes away.
				event.preventDefault();
				// If the browser closed the dialog by itself, it would be hidden while the owner
				// still took it for open.
				closeModal();
			}}
		>
			<header style={styles.dialogHeader}>
				<h1 id={titleId} style={styles.dialogTitle}>
					{__('Preferences')}
				</h1>
				<button type="button" style={styles.button} onClick={closeModal}>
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
	// A fieldset is named by its legend, so the heading and the description are announced together
	// for the controls inside.
	return (
		<fieldset className="preferences-modal__section" style={styles.section}>
			<legend className="preferences-modal__section-legend" style={styles.sectionLegend}>
				<h2 className="preferences-modal__section-title" style={styles.sectionTitle}>
					{title}
				</h2>
				{description && (
					<p className="preferences-modal__section-description" style={styles.help}>
						{description}
					</p>
				)}
			</legend>
			<div className="preferences-modal__section-content">{children}</div>
		</fieldset>
	);
}
