import { useDispatch, useSelect } from '@veltrane/data/react';
import { store } from '../store';

/** Returns whether the preference is on, and a function that toggles it. */
export function usePreference(scope: string, name: string): [isOn: boolean, toggle: () => void] {
	const isOn = useSelect((select) => Boolean(select(store).get(scope, name)), [scope, name]);
	const { toggle } = useDispatch(store);
	return [isOn, () => toggle(scope, name)];
}
