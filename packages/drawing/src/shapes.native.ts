import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { type Component, type ReactElement, cloneElement } from 'react';
import * as drawing from 'react-native-svg';
import type { GProps, PathProps, SvgProps } from 'react-native-svg';

/* Each instance of the classes in `react-native-svg` binds a dozen functions for touches. Icons need no
   touches, and a screen has dozens of icons. So the functions here return the views that such a class
   renders, without keeping an instance of the class. */

type Drawn = ReactElement<{ ref: unknown; children: ReactElement<GProps> }>;

const drawn = <Props>({ prototype }: { prototype: Component<Props> }, props: Props) =>
	prototype.render.call({ props } as Component<Props>) as Drawn;

export const Path = (props: PathProps) => cloneElement(drawn(drawing.Path, props), { ref: null });

export const G = (props: GProps) => cloneElement(drawn(drawing.G, props), { ref: null });

/** The outer views of the last icon. Most icons have the same size and tint, and so the same outer views. */
let frame: { props: SvgProps; root: Drawn; group: ReactElement } | undefined;

export function drawRoot({ children, ...props }: SvgProps) {
	if (!frame || !isShallowEqual(frame.props, props)) {
		const root = drawn(drawing.Svg, props);
		frame = { props, root, group: G(root.props.children.props) };
	}
	const { root, group } = frame;
	return cloneElement(root, { ref: null }, cloneElement(group, undefined, children));
}
