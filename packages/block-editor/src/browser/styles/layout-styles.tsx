// The layout of a container in a browser: its classes, and the CSS that applies to this container only.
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

/**
 * Returns the layout that applies to a block: its own, or else the default of its type. In older posts, a
 * layout with widths but without a type means "constrained".
 */
export function getUsedLayout(layout: Layout | undefined, blockName = ''): Layout {
	if (layout?.inherit || layout?.contentSize || layout?.wideSize) {
		return { ...layout, type: 'constrained' };
	}
	return layout ?? (getBlockSupport(blockName, 'layout.default') as Layout | undefined) ?? {};
}

const typeOf = (layout: Layout) => layout.type || 'default';

/** Returns the classes for a container's layout, to which the theme's style sheet refers. */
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

/** Whether the theme has gaps between blocks. A theme disables them with the setting null. */
const useHasBlockGapSupport = () => useSettings('spacing.blockGap')[0] !== null;

/** Returns the CSS that a container with these attributes needs in addition to its layout classes. */
export function useLayoutStyles(
	{ layout = {}, style = {} }: BlockAttributeValues = {},
	blockName: string,
	selector: string,
): string | undefined {
	const hasBlockGapSupport = useHasBlockGapSupport();
	const type = getLayoutType(typeOf(getUsedLayout(layout)));
	return type?.getLayoutStyle({ blockName, selector, layout, style, hasBlockGapSupport });
}

/** Adds the CSS of a layout to the page. If `css` is given, adds that instead. */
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

/** Passes the layout classes to a container's view, and adds the CSS of its layout to the canvas. */
export const withLayoutStyles = (BlockView: ComponentType<BlockProps>): ComponentType<BlockProps> =>
	function BlockWithLayout(props) {
		return hasLayoutBlockSupport(props.name) ? (
			<BlockWithLayoutStyles {...props} BlockView={BlockView} />
		) : (
			<BlockView {...props} />
		);
	};
