import { clsx } from 'clsx';
import type { CSSProperties, ComponentProps, ElementType } from 'react';

export interface BoxProps extends ComponentProps<'div'> {
	/** The element to render. */
	as?: ElementType;
	htmlFor?: string;
}

export const View = ({ as: Tag = 'div', ...props }: BoxProps) => <Tag {...props} />;

/** Creates a component for an element that the style sheet styles by its class. */
export const box = (name: string, tag: ElementType = 'div') =>
	function Box({ className, ...props }: BoxProps) {
		return <View as={tag} {...props} className={clsx(name, className)} />;
	};

/** Converts a distance to pixels. Distances are given in steps of four pixels. */
const steps = (count: number | undefined) => (count === undefined ? undefined : count * 4);

export interface FlexProps extends BoxProps {
	direction?: CSSProperties['flexDirection'];
	align?: CSSProperties['alignItems'];
	justify?: CSSProperties['justifyContent'];
	gap?: number;
	wrap?: boolean;
}

export const Flex = ({
	direction,
	align = 'center',
	justify = 'space-between',
	gap = 2,
	wrap,
	className,
	style,
	...props
}: FlexProps) => (
	<View
		{...props}
		className={clsx('components-flex', className)}
		style={{
			flexDirection: direction,
			alignItems: align,
			justifyContent: justify,
			gap: steps(gap),
			flexWrap: wrap ? 'wrap' : undefined,
			...style,
		}}
	/>
);

export const FlexItem = box('components-flex-item');
/** An item that takes up the remaining space. */
export const FlexBlock = box('components-flex-block');

export type StackProps = Omit<FlexProps, 'gap' | 'direction'> & { spacing?: number };

export const HStack = ({ spacing, ...props }: StackProps) => <Flex gap={spacing} {...props} />;

export const VStack = ({ spacing, ...props }: StackProps) => (
	<Flex direction="column" align="stretch" justify="flex-start" gap={spacing} {...props} />
);

/** A row of small elements that overlap like playing cards. */
export const ZStack = box('components-z-stack', 'span');

export const Spacer = ({
	marginTop,
	marginBottom = 2,
	padding,
	style,
	...props
}: BoxProps & { marginTop?: number; marginBottom?: number; padding?: number }) => (
	<View
		{...props}
		style={{
			marginTop: steps(marginTop),
			marginBottom: steps(marginBottom),
			padding: steps(padding),
			...style,
		}}
	/>
);
