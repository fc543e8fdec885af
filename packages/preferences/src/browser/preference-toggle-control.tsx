/*
 * Draws a labelled switch and ties it to one stored preference. PreferenceToggleControl reads the
 * value through usePreference and passes it down with a change handler; PreferenceBaseOption keeps
 * no state, so what it shows follows the store.
 */
import { ToggleControl } from '@veltrane/components/browser';
import type { ReactNode } from 'react';
import { usePreference } from './use-preference';

interface OptionProps {
	label: string;
	help?: string;
	isChecked: boolean;
	onChange: (isChecked: boolean) => void;
	children?: ReactNode;
}

/** A switch with an explanation, and below it the controls that belong to it. */
export function PreferenceBaseOption({ label, help, isChecked, onChange, children }: OptionProps) {
	return (
		<div className="preference-base-option">
			<ToggleControl label={label} help={help} checked={isChecked} onChange={onChange} />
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

/** The switch for one preference. */
export function PreferenceToggleControl({ scope, featureName, onToggle, ...props }: ToggleProps) {
	const [isOn, toggle] = usePreference(scope, featureName);
	const handleChange = () => {
		// `onToggle` runs before the store changes, so a caller that reads the preference there
		// still gets the old value.
		onToggle?.();
		toggle();
	};
	// The remaining props come last, so an `isChecked` or `onChange` from the caller replaces the
	// stored value or the handler above.
	return <PreferenceBaseOption isChecked={isOn} onChange={handleChange} {...props} />;
}
