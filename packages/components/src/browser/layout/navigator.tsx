import {
	type ReactNode,
	createContext,
	useContext,
	useEffect,
	useMemo,
	useRef,
	useState,
} from 'react';
import { Button, type ButtonProps } from '../basics/button';

interface Place {
	/** The screens that led here, the shown one last. */
	paths: readonly string[];
	/** The screen that was just left backwards. */
	left?: string;
}

const Navigation = createContext<{ place: Place; go: (place: Place) => void }>({
	place: { paths: [] },
	go() {},
});

/** Screens of which one is shown at a time. */
export function NavigatorProvider({
	initialPath,
	className,
	children,
}: {
	initialPath: string;
	className?: string;
	children?: ReactNode;
}) {
	const [place, go] = useState<Place>({ paths: [initialPath] });
	const navigation = useMemo(() => ({ place, go }), [place]);
	return (
		<Navigation value={navigation}>
			<div className={className}>{children}</div>
		</Navigation>
	);
}

/** On the way in its first button takes the focus; on the way back, the one that led away. */
export function NavigatorScreen({ path, children }: { path: string; children?: ReactNode }) {
	const { paths, left } = useContext(Navigation).place;
	const ref = useRef<HTMLDivElement>(null);
	useEffect(() => {
		if (paths.length === 1 && !left) return;
		const selector = left ? `[data-path="${CSS.escape(left)}"]` : 'button, input';
		ref.current?.querySelector<HTMLElement>(selector)?.focus();
	}, [paths, left]);
	return paths.at(-1) === path && <div ref={ref}>{children}</div>;
}

export function NavigatorButton({ path, ...props }: ButtonProps & { path: string }) {
	const { place, go } = useContext(Navigation);
	return (
		<Button {...props} data-path={path} onClick={() => go({ paths: [...place.paths, path] })} />
	);
}

export function NavigatorBackButton(props: ButtonProps) {
	const {
		place: { paths },
		go,
	} = useContext(Navigation);
	return (
		<Button
			{...props}
			onClick={() => paths.length > 1 && go({ paths: paths.slice(0, -1), left: paths.at(-1) })}
		/>
	);
}
