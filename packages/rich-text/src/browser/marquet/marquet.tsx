import type { MarquetSize, NativeMarquetProps } from '@veltrane/host/marquet';
import { useImperativeHandle, useLayoutEffect, useRef, type Ref } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

import { textStyle } from './appearance';
import { eventWith } from './events';
import { Field, type Surroundings } from './field';
import './marquet.css';

interface MarquetProps extends NativeMarquetProps {
	ref?: Ref<Field>;
	surroundings: Surroundings;
}

function Marquet({ ref, surroundings, ...given }: MarquetProps) {
	const props = poured(given);
	const { placeholder, minWidth, maxWidth } = props;
	const content = useRef<HTMLDivElement>(null);
	const editable = useRef<HTMLDivElement>(null);
	const field = useRef<Field>(null);
	const latest = useRef(props);
	const size = useRef<MarquetSize>({ width: 0, height: 0 });

	const reportSize = () => {
		const { width, height } = measure(content.current!, latest.current.minWidth !== undefined);
		if (width === size.current.width && height === size.current.height) return;
		size.current = { width, height };
		latest.current.onContentSizeChange?.(eventWith({ contentSize: size.current }));
	};

	useLayoutEffect(() => {
		field.current = new Field(editable.current!, latest.current, surroundings);
		const observer = new ResizeObserver(reportSize);
		observer.observe(content.current!);
		reportSize();
		return () => {
			observer.disconnect();
			field.current?.release();
		};
	}, [surroundings]);

	useLayoutEffect(() => {
		latest.current = props;
		field.current!.update(props);
		// With a `minWidth`, the view is as wide as its text needs. The text can outgrow the view without any
		// resize that the observer would notice.
		if (minWidth !== undefined) reportSize();
	});

	useImperativeHandle(ref, () => field.current!, []);

	return (
		<View
			nativeID={props.id}
			testID={props.testID}
			style={[props.style as ViewStyle, { minWidth, maxWidth }]}
		>
			<div className="marquet-room">
				<div ref={content} className="marquet" style={textStyle(props)}>
					<div
						ref={editable}
						className="marquet-text"
						contentEditable
						suppressContentEditableWarning
						role="textbox"
						aria-multiline
						aria-label={props.accessibilityLabel ?? placeholder}
						spellCheck={!props.disableAutocorrection}
					/>
					<div
						className="marquet-placeholder"
						style={{ color: props.placeholderTextColor }}
						aria-hidden
					>
						{/* Without it, Firefox reads the text's last word and the placeholder as one misspelt word. */}
						<br hidden />
						{placeholder}
					</div>
				</div>
			</div>
		</View>
	);
}

/** Returns a component that replaces the host's native rich-text view in a browser. */
export const createMarquet =
	(surroundings: Surroundings) => (props: Omit<MarquetProps, 'surroundings'>) => (
		<Marquet {...props} surroundings={surroundings} />
	);

/**
 * Merges the entries of `style` into the props, as a phone does: the later entry wins, even an undefined one.
 */
function poured(props: NativeMarquetProps): NativeMarquetProps {
	const entries = Object.entries(props).flatMap((entry) =>
		entry[0] === 'style'
			? [...Object.entries(StyleSheet.flatten(props.style) ?? {}), entry]
			: [entry],
	);
	return Object.fromEntries(entries) as NativeMarquetProps;
}

/**
 * Returns the size of the content with the view's padding. With `unwrapped`, the width is that of the content
 * in one line.
 */
function measure(content: HTMLElement, unwrapped: boolean): MarquetSize {
	const { paddingTop, paddingBottom } = getComputedStyle(content.parentElement!.parentElement!);
	const width = content.offsetWidth;
	const height = content.offsetHeight + (parseFloat(paddingTop) + parseFloat(paddingBottom) || 0);
	if (!unwrapped) return { width, height };
	content.style.width = 'max-content';
	const line = Math.ceil(content.getBoundingClientRect().width) + 1;
	content.style.width = '';
	return { width: line, height };
}
