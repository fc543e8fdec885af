/*
 * Builds the preference switch from a native checkbox, without the component library. The value
 * comes from usePreference and goes down as `isChecked`; a change comes back up through `onChange`
 * and toggles the store. The checkbox is controlled, so it returns to its old state if nothing
 * updates the value.
 */
import { useId, type ReactNode } from 'react';
import { styles } from './styles';
import { usePreference } from './use-preference';

interface OptionProps {
	label: string;
	help?: string;
	isChecked: boolean;
	onChange: (isChecked: boolean) => void;
	children?: ReactNode;
}

/** A switch with its explanation, and whatever belongs to it below. */
export function PreferenceBaseOption({ label, help, isChecked, onChange, children }: OptionProps) {
	// Links the explanation to the input for screen readers. The id is unique per instance, so
	// several switches can share a page.
	const helpId = useId();
	return (
		<div className="preference-base-option" style={styles.option}>
			<label style={styles.optionLabel}>
				<input
					type="checkbox"
					role="switch"
					checked={isChecked}
					aria-describedby={help && helpId}
					onChange={(event) => onChange(event.target.checked)}
				/>
				{label}
			</label>
			{help && (
				<p id={helpId} style={styles.help}>
					{help}
				</p>
			)}
			{children}
		</div>
	);
}

interface ToggleProps extends Omit<OptionProps, 'isChecked' | 'onChange'>, Partial<OptionProps> {
	label: string;
	scope: string;
	featureName: string;
	onToggle?: () => void;
}

/** The switch of one preference. */
export function PreferenceToggleControl({ scope, featureName, onToggle, ...props }: ToggleProps) {
	const [isOn, toggle] = usePreference(scope, featureName);
	const handleChange = () => {
		// The caller is told first, while the store still holds the old value.
		onToggle?.();
		toggle();
	};
	// Props given by the caller win over the two set here; an `onChange` of its own also bypasses
	// `onToggle`.
	return <PreferenceBaseOption isChecked={isOn} onChange={handleChange} {...props} />;
}
