import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useRef } from 'react';

/**
 * Returns a ref to the address that is typed in the link picker, and the function that the picker's route needs for
 * that as its parameter `onType`. Once the picker has led back to the screen that calls this, the text is empty.
 */
export function useAddressInPicker() {
	const typed = useRef('');
	const onType = useCallback((address = '') => void (typed.current = address), []);
	useFocusEffect(onType);
	return [typed, onType] as const;
}
