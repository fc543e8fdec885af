import type { BlockAttributeValues } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { clsx } from 'clsx';
import {
	type CSSProperties,
	type ComponentType,
	type MouseEvent,
	useContext,
	useMemo,
} from 'react';
import type { BlockListBlockProps } from '../../canvas/block';
import { ArrangementContext } from '../../canvas/inner-blocks/arrangement';
import { IsInPage } from '../../edit-context/is-in-page';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';
import { GlobalStylesContext, type MergedStyle } from '../../styles/global-styles';
import { useLayout } from '../../styles/layout';
import type { RootProps } from '../../styles/supports/feature';
import { shouldSkipSerialization } from '../../styles/supports/skip-serialization';
import { getChildLayoutStyle } from '../layout/child-layout';
import { useBlockRefProvider } from './block-refs';
import { getElementColors } from './element-colors';
import { useArrangement } from './layout-list';

interface BlockProps extends BlockListBlockProps {
	name: string;
	attributes: BlockAttributeValues;
	onFocus: () => void;
	wrapperProps?: RootProps;
	__unstableLayoutClassNames?: string;
}

function BlockElement({ Block, ...props }: BlockProps & { Block: ComponentType<BlockProps> }) {
	const { clientId, name, attributes, marginVertical, marginHorizontal } = props;
	const { level } = attributes;
	const elementColors = useSelect(
		(select) => getElementColors(select, clientId, name, level),
		[clientId, name, level],
	);
	const wrapperProps = useMemo(
		() =>
			elementColors
				? { ...props.wrapperProps, style: { ...elementColors, ...props.wrapperProps?.style } }
				: props.wrapperProps,
		[elementColors, props.wrapperProps],
	);
	// If the block's own view paints the background, this element doesn't get the colours from
	// `elementColors`.
	const { className, style, ...others } =
		(shouldSkipSerialization(name, 'color', 'background') ? props.wrapperProps : wrapperProps) ??
		{};
	// A gradient is set as `backgroundImage`. Setting or removing the shorthand `background` would also reset
	// the picture's address, size and position.
	const { background: gradient, ...ownStyle } = style ?? {};
	const align = others['data-align'];
	const parentLayout = useLayout();
	// The size that a columns block gives a column includes the column's padding. This element has the padding,
	// so it gets the size too.
	const size = parentLayout.type === 'flex' ? props.contentStyle?.[clientId] : undefined;
	const arrangement = useArrangement(name, attributes.layout, props.__unstableLayoutClassNames);
	const { isDisabled, isInert } = useSelect(
		(select) => {
			const blocks = unlock<Selectors>(select(store));
			const isOff = blocks.getBlockEditingMode(clientId) === 'disabled';
			return { isDisabled: isOff, isInert: isOff && blocks.isBlockSubtreeDisabled(clientId) };
		},
		[clientId],
	);
	// Selects the block after a click on its padding, which the block's own view doesn't notice.
	function select(event: MouseEvent): void {
		if (event.target !== event.currentTarget) return;
		event.stopPropagation();
		props.onFocus();
	}
	return (
		<div
			{...others}
			ref={useBlockRefProvider(clientId)}
			id={`block-${clientId}`}
			data-block={clientId}
			inert={isInert}
			className={clsx('block-editor-block-list__block', className, {
				'is-editing-disabled': isDisabled,
				alignwide: align === 'wide',
				alignfull: align === 'full',
			})}
			style={
				{
					'--block-margin': `${marginVertical}px ${marginHorizontal}px`,
					...size,
					...getChildLayoutStyle(attributes.style?.layout, parentLayout),
					backgroundImage: gradient,
					...ownStyle,
				} as CSSProperties
			}
			onClick={select}
		>
			<ArrangementContext value={arrangement}>
				<Block
					{...props}
					wrapperProps={wrapperProps}
					blockWidth={props.blockWidth - 2 * marginHorizontal}
					contentStyle={size ? undefined : props.contentStyle}
					marginVertical={0}
					marginHorizontal={0}
				/>
			</ArrangementContext>
		</div>
	);
}

/**
 * Wraps each block in a browser in an element that has the styles of its block supports. Links and other
 * views find the block by that element.
 */
export const withBlockElement = (Block: ComponentType<BlockProps>) =>
	function BlockWithElement(props: BlockProps) {
		return useContext(IsInPage) ? <BlockElement {...props} Block={Block} /> : <Block {...props} />;
	};

interface EditProps {
	name: string;
	style: MergedStyle;
}

/**
 * Removes the padding from the style that a block's view gets in a browser, as the element around the view has
 * it already. The background stays, as the block's texts have to know what is behind them.
 */
export const withoutBoxStyle = (Edit: ComponentType<EditProps>) =>
	function EditWithoutBoxStyle(props: EditProps) {
		const { name, style } = props;
		const isInPage = useContext(IsInPage);
		const rest = useMemo(
			() =>
				isInPage && !shouldSkipSerialization(name, 'color', 'background')
					? { ...style, padding: undefined }
					: style,
			[isInPage, name, style],
		);
		return (
			<GlobalStylesContext value={rest}>
				<Edit {...props} style={rest} />
			</GlobalStylesContext>
		);
	};
