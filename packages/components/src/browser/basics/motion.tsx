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

/** Defined while removed content moves to its `exit` style: the function to call when it has got there. */
const Leaving = createContext<(() => void) | undefined>(undefined);

/** Keeps a removed `Motion` mounted until it has moved to its `exit` style. */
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
	/** The duration of the movement in seconds. */
	duration?: number;
}

/** A box that moves from its `initial` style to `animate`, and moves again whenever `animate` changes. */
export function Motion({ initial, animate, exit, duration = 0.2, style, ...props }: MotionProps) {
	const ref = useRef<HTMLDivElement>(null);
	const onGone = useContext(Leaving);
	const seconds = useReducedMotion() ? 0 : duration;
	const [hasBegun, setHasBegun] = useState(!initial);
	useLayoutEffect(() => {
		// Forces the layout, because a transition starts only from a style that the browser has laid out.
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
