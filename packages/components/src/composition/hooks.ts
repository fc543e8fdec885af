import { clsx } from 'clsx';
import { useEffect, useRef, useState } from 'react';
import type { DependencyList, EffectCallback } from 'react';

/** Runs the effect when its dependencies change, and not at the first drawing. */
export function useUpdateEffect(effect: EffectCallback, deps: DependencyList): void {
	const isMounted = useRef(false);
	useEffect(() => {
		if (isMounted.current) {
			return effect();
		}
		isMounted.current = true;
		// oxlint-disable-next-line react-hooks/exhaustive-deps -- the caller lists them
	}, deps);
	useEffect(
		() => () => {
			isMounted.current = false;
		},
		[],
	);
}

/** Gives a function that joins class names and leaves out what is empty or false. */
export const useCx = () => clsx;

interface ControlledValue<Value> {
	value?: Value;
	defaultValue?: Value;
	onChange?: (value: Value) => void;
}

/** The owner's value while there is one, else a value kept here; both tell of changes. */
export function useControlledValue<Value>({
	value,
	defaultValue,
	onChange,
}: ControlledValue<Value>): [Value | undefined, (value: Value) => void] {
	const [ownValue, setOwnValue] = useState(defaultValue);
	return [
		value ?? ownValue,
		(next) => {
			setOwnValue(() => next);
			onChange?.(next);
		},
	];
}

/** Like `useState`, but a value given from outside comes first. */
export function useControlledState<Value>(
	value: Value | undefined,
	{ initial, fallback }: { initial?: Value; fallback?: Value } = {},
): [Value | undefined, (value: Value) => void] {
	const [state, setState] = useControlledValue({ value, defaultValue: initial });
	return [state ?? fallback, setState];
}
