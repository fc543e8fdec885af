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
	/** A message for screen readers, announced in place of the general one. */
	messageActivated?: string;
	messageDeactivated?: string;
	shortcut?: string;
	/** Whether the item changes the preference. False if `onToggle` does so itself. */
	handleToggling?: boolean;
	onToggle?: () => void;
	disabled?: boolean;
}

/** A menu item that turns a preference on and off, and announces the change. */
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
