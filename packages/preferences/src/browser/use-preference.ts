import { useDispatch, useSelect } from '@veltrane/data/react';
import { store } from '../store';

/** Whether the preference is on, and a function that turns it the other way. */
export function usePreference(scope: string, name: string): [isOn: boolean, toggle: () => void] {
	const isOn = useSelect((select) => Boolean(select(store).get(scope, name)), [scope, name]);
	const { toggle } = useDispatch(store);
	return [isOn, () => toggle(scope, name)];
}
