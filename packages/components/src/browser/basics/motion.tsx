import { useReducedMotion } from '@veltrane/compose';
import {
	type CSSProperties,
	type ComponentProps,
	type ReactNode,
	createContext,
	useContext,
	useLayoutEffect,
	useRef,
	useState,
} from 'react';

/** Set while content is on its way out: what to call when it has gone. */
const Leaving = createContext<(() => void) | undefined>(undefined);

/** Keeps a `Motion` that is taken away until it has moved to its `exit`. */
export function AnimatePresence({ children }: { children?: ReactNode }) {
	const [kept, keep] = useState(children);
	const [forget] = useState(() => () => keep(null));
	if (children && children !== kept) keep(children);
	return <Leaving value={children ? undefined : forget}>{children || kept}</Leaving>;
}

export interface MotionProps extends Omit<ComponentProps<'div'>, 'ref'> {
	initial?: CSSProperties;
	animate?: CSSProperties;
	exit?: CSSProperties;
	/** In seconds. */
	duration?: number;
}

/** A box that glides from `initial` to `animate`, and on whenever that changes. */
export function Motion({ initial, animate, exit, duration = 0.2, style, ...props }: MotionProps) {
	const ref = useRef<HTMLDivElement>(null);
	const onGone = useContext(Leaving);
	const seconds = useReducedMotion() ? 0 : duration;
	const [hasBegun, setHasBegun] = useState(!initial);
	useLayoutEffect(() => {
		// A transition needs its start to have been laid out.
		ref.current?.getBoundingClientRect();
		setHasBegun(true);
	}, []);
	useLayoutEffect(() => {
		if (!onGone) return undefined;
		const timer = setTimeout(onGone, seconds * 1000);
		return () => clearTimeout(timer);
	}, [onGone, seconds]);
	const target = onGone ? { ...animate, ...exit } : hasBegun ? animate : initial;
	return (
		<div
			{...props}
			ref={ref}
			style={{ ...style, ...target, transition: `all ${seconds}s cubic-bezier(0.6, 0, 0.4, 1)` }}
		/>
	);
}
