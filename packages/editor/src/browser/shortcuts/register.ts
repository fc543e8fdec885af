import { useDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type Shortcut, store as shortcutsStore } from '@veltrane/keyboard-shortcuts';
import { isAppleOS } from '@veltrane/keycodes';
import { useEffect } from 'react';
import { useHasBothModes } from './editor-keyboard-shortcuts';

type Modifier = Shortcut['keyCombination']['modifier'];

const shortcut = (
	name: string,
	modifier: Modifier,
	character: string,
	description: string,
): Shortcut => ({
	name: `core/editor/${name}`,
	category: 'global',
	keyCombination: { modifier, character },
	description,
});

const getShortcuts = (hasBothModes: boolean): readonly Shortcut[] => [
	{
		...shortcut('keyboard-shortcuts', 'access', 'h', __('Display these keyboard shortcuts.')),
		category: 'main',
	},
	...(hasBothModes
		? [
				shortcut(
					'toggle-mode',
					'secondary',
					'm',
					__('Switch between visual editor and code editor.'),
				),
			]
		: []),
	shortcut('toggle-distraction-free', 'access', 'f', __('Toggle distraction free mode.')),
	shortcut('save', 'primary', 's', __('Save your changes.')),
	shortcut('undo', 'primary', 'z', __('Undo your last changes.')),
	{
		...shortcut('redo', 'primaryShift', 'z', __('Redo your last undo.')),
		aliases: isAppleOS() ? [] : [{ modifier: 'primary', character: 'y' }],
	},
	shortcut('toggle-list-view', 'access', 'o', __('Open the List View.')),
	shortcut('toggle-sidebar', 'access', 'i', __('Show or hide the Settings sidebar.')),
];

/** Assigns keys to the editor's shortcuts while it is mounted. */
export function EditorKeyboardShortcutsRegister(): null {
	const { registerShortcut, unregisterShortcut } = useDispatch(shortcutsStore);
	const hasBothModes = useHasBothModes();
	useEffect(() => {
		const shortcuts = getShortcuts(hasBothModes);
		shortcuts.forEach((each) => registerShortcut(each));
		return () => shortcuts.forEach(({ name }) => unregisterShortcut(name));
	}, [registerShortcut, unregisterShortcut, hasBothModes]);
	return null;
}
