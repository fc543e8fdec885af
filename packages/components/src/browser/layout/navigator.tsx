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
	/** The paths of the screens that led here, ending with the screen that is shown. */
	paths: readonly string[];
	/** The path of the screen from which the user has just gone back. */
	left?: string;
}

const Navigation = createContext<{ place: Place; go: (place: Place) => void }>({
	place: { paths: [] },
	go() {},
});

/** Shows one of its screens at a time. */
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

/**
 * A screen of a `NavigatorProvider`. When it opens, its first control gets the focus. When the user comes
 * back to it, the focus returns to the button that had opened the other screen.
 */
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
