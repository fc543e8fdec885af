import { createHigherOrderComponent } from '@veltrane/compose';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { useEffect, useRef, useState } from 'react';
import type { ComponentType } from 'react';

type Styles = Readonly<Record<string, unknown>>;

/**
 * Passes the styles that `readStyles` finds in the view's element to the view, and reads them after each
 * render until every style has been found. A view without a `node` property is wrapped in an element, which
 * works in the browser edition only.
 */
export const withFallbackStyles =
	<Props extends { node?: Element | null }>(readStyles: (node: Element, props: Props) => Styles) =>
	(View: ComponentType<Props>): ComponentType<Props> =>
		createHigherOrderComponent<Props, Props>(
			(Inner) =>
				function FallbackStyles(props) {
					const container = useRef<HTMLDivElement>(null);
					const [styles, setStyles] = useState<Styles>();
					const isComplete = useRef(false);

					// The effect runs after every render, because a missing style may be found after any of
					// them.
					// oxlint-disable-next-line react-hooks/exhaustive-deps
					useEffect(() => {
						const node = props.node ?? container.current;
						if (!node || isComplete.current) {
							return;
						}
						const found = readStyles(node, props);
						if (!styles || !isShallowEqual(found, styles)) {
							isComplete.current = Object.values(found).every(Boolean);
							setStyles(found);
						}
					});

					const view = <Inner {...props} {...styles} />;
					return props.node ? view : <div ref={container}> {view} </div>;
				},
			'withFallbackStyles',
		)(View);
