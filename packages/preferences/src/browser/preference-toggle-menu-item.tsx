import { speak } from '@veltrane/a11y';
import { MenuItem } from '@veltrane/components/browser';
import { __, sprintf } from '@veltrane/i18n';
import { check } from '@veltrane/icons';
import { usePreference } from './use-preference';

interface Props {
	scope: string;
	name: string;
	label: string;
	info?: string;
	/** Announced in place of the general message. */
	messageActivated?: string;
	messageDeactivated?: string;
	shortcut?: string;
	/** False where `onToggle` changes the preference itself. */
	handleToggling?: boolean;
	onToggle?: () => void;
	disabled?: boolean;
}

/** A menu item that turns a preference on and off and says what it did. */
export function PreferenceToggleMenuItem({
	scope,
	name,
	label,
	info,
	messageActivated,
	messageDeactivated,
	shortcut,
	handleToggling = true,
	onToggle,
	disabled = false,
}: Props) {
	const [isOn, toggle] = usePreference(scope, name);

	function handleClick(): void {
		onToggle?.();
		if (handleToggling) {
			toggle();
		}
		speak(
			isOn
				? messageDeactivated || sprintf(__('Preference deactivated - %s'), label)
				: messageActivated || sprintf(__('Preference activated - %s'), label),
		);
	}

	return (
		<MenuItem
			role="menuitemcheckbox"
			isSelected={isOn}
			icon={isOn ? check : undefined}
			info={info}
			shortcut={shortcut}
			disabled={disabled}
			onClick={handleClick}
		>
			{label}
		</MenuItem>
	);
}
