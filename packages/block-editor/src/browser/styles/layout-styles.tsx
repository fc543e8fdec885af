// What a container's layout is in a page: classes, and CSS of its own.
import { type BlockAttributeValues, getBlockSupport } from '@veltrane/blocks';
import { useInstanceId } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import type { ComponentType, ReactNode } from 'react';
import { useSettings } from '../../edit-context';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';
import { useStyleOverride } from '../../styles/block-look/use-style-override';
import { type Layout, getLayoutType } from '../../styles/layout';
import { LAYOUT_DEFINITIONS } from '../../styles/layout/definitions';
import type { LayoutStyleOptions } from '../../styles/layout/types';
import { hasLayoutBlockSupport } from '../../styles/supports/features/layout';
import { joinClasses, toClass } from '../../styles/supports/presets/class-names';

/** The layout that holds for a block: its own, else that of its type. Widths alone once meant "constrained". */
export function getUsedLayout(layout: Layout | undefined, blockName = ''): Layout {
	if (layout?.inherit || layout?.contentSize || layout?.wideSize) {
		return { ...layout, type: 'constrained' };
	}
	return layout ?? (getBlockSupport(blockName, 'layout.default') as Layout | undefined) ?? {};
}

const typeOf = (layout: Layout) => layout.type || 'default';

/** The classes by which the theme's sheet knows a container's layout. */
export function useLayoutClasses(attributes: BlockAttributeValues = {}, blockName = ''): string[] {
	const isPaddingAware = useSelect(
		(select) => select(store).getSettings().__experimentalFeatures?.useRootPaddingAwareAlignments,
		[],
	);
	const layout = getUsedLayout(attributes.layout, blockName);
	const className = LAYOUT_DEFINITIONS[typeOf(layout)]?.className;
	return [
		className,
		className && `vt-block-${blockName.replace(/^core\//, '').replace('/', '-')}-${className}`,
		Boolean(isPaddingAware) && layout.type === 'constrained' && 'has-global-padding',
		layout.orientation && `is-${toClass(layout.orientation)}`,
		layout.justifyContent && `is-content-justification-${toClass(layout.justifyContent)}`,
		layout.flexWrap === 'nowrap' && 'is-nowrap',
	].filter((name): name is string => Boolean(name));
}

/** A theme switches gaps off with null. */
const useHasBlockGapSupport = () => useSettings('spacing.blockGap')[0] !== null;

/** The CSS that a container with these attributes needs beside its classes. */
export function useLayoutStyles(
	{ layout = {}, style = {} }: BlockAttributeValues = {},
	blockName: string,
	selector: string,
): string | undefined {
	const hasBlockGapSupport = useHasBlockGapSupport();
	const type = getLayoutType(typeOf(getUsedLayout(layout)));
	return type?.getLayoutStyle({ blockName, selector, layout, style, hasBlockGapSupport });
}

/** Puts the CSS of a layout into the page, or the `css` that is given in its place. */
export function LayoutStyle({
	layout = {},
	selector = '',
	css,
	...options
}: Partial<LayoutStyleOptions> & { css?: string }): ReactNode {
	const hasBlockGapSupport = useHasBlockGapSupport();
	const type = getLayoutType(layout.type);
	const text =
		type && (css || type.getLayoutStyle({ hasBlockGapSupport, layout, selector, ...options }));
	return text ? <style>{text}</style> : null;
}

interface BlockProps {
	clientId: string;
	name: string;
	attributes: BlockAttributeValues;
	__unstableLayoutClassNames?: string;
}

function BlockWithLayoutStyles({
	BlockView,
	...props
}: BlockProps & { BlockView: ComponentType<BlockProps> }): ReactNode {
	const { clientId, name: blockName, attributes } = props;
	const { isDisabled, hasBlockGapSupport } = useSelect(
		(select) => ({
			isDisabled: select(store).getSettings().disableLayoutStyles,
			hasBlockGapSupport:
				unlock<Selectors>(select(store)).getBlockSettings(clientId, 'spacing.blockGap')[0] !== null,
		}),
		[clientId],
	);
	const container = useInstanceId(BlockView, `vt-container-${toClass(blockName)}-is-layout`);
	const layout = getUsedLayout(attributes.layout, blockName);
	const css = isDisabled
		? undefined
		: getLayoutType(typeOf(layout))?.getLayoutStyle({
				blockName,
				selector: `.${container}`,
				layout,
				style: attributes.style,
				hasBlockGapSupport,
			});
	useStyleOverride({ css });
	const classes = joinClasses(css && container, ...useLayoutClasses(attributes, blockName));
	return <BlockView {...props} __unstableLayoutClassNames={classes} />;
}

/** Hands a container the classes of its layout, and the canvas the CSS for them. */
export const withLayoutStyles = (BlockView: ComponentType<BlockProps>): ComponentType<BlockProps> =>
	function BlockWithLayout(props) {
		return hasLayoutBlockSupport(props.name) ? (
			<BlockWithLayoutStyles {...props} BlockView={BlockView} />
		) : (
			<BlockView {...props} />
		);
	};
