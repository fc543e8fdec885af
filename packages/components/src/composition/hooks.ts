import { clsx } from 'clsx';
import { useEffect, useRef, useState } from 'react';
import type { DependencyList, EffectCallback } from 'react';

/** Runs the effect when its dependencies change, but not after the first render. */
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

/** Returns a function that joins class names and skips empty and false ones. */
export const useCx = () => clsx;

interface ControlledValue<Value> {
	value?: Value;
	defaultValue?: Value;
	onChange?: (value: Value) => void;
}

/**
 * Returns the given `value`, or a value kept by the hook while none is given, and a setter for it. The setter
 * always calls `onChange`.
 */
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

/** Like `useState`, but a given `value` takes precedence over the state. */
export function useControlledState<Value>(
	value: Value | undefined,
	{ initial, fallback }: { initial?: Value; fallback?: Value } = {},
): [Value | undefined, (value: Value) => void] {
	const [state, setState] = useControlledValue({ value, defaultValue: initial });
	return [state ?? fallback, setState];
}
