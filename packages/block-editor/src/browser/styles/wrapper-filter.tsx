import type { BlockAttributeValues } from '@veltrane/blocks';
import { addFilter } from '@veltrane/hooks';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import {
	type ComponentType,
	type Dispatch,
	type SetStateAction,
	memo,
	useEffect,
	useMemo,
	useState,
} from 'react';
import { type RootProps, pickAttributes } from '../../styles/supports/feature';
import { joinClasses } from '../../styles/supports/presets/class-names';

/** A block support that adds props to the element around a block in the editor. */
export interface WrapperFeature {
	hasSupport(name: string): boolean;
	attributeKeys: readonly string[];
	/**
	 * Called with the block's `name` and `clientId`, and with those attributes of `attributeKeys` that have a
	 * value.
	 */
	useBlockProps: (props: BlockAttributeValues) => RootProps | undefined;
}

interface BlockProps {
	clientId: string;
	name: string;
	attributes: BlockAttributeValues;
	wrapperProps?: RootProps;
}

type Slots = readonly (RootProps | undefined)[];

interface ProbeProps {
	index: number;
	useBlockProps: WrapperFeature['useBlockProps'];
	setSlots: Dispatch<SetStateAction<Slots>>;
	block: BlockAttributeValues;
}

/** A component for each feature, so that the hooks of a feature run only for the blocks that use it. */
const SupportPropsProbe = memo(
	function SupportPropsProbe({ index, useBlockProps, setSlots, block }: ProbeProps) {
		const props = useBlockProps(block);
		useEffect(() => {
			setSlots((slots) => slots.with(index, props));
			return () => setSlots((slots) => slots.with(index, undefined));
		});
		return null;
	},
	(before, after) => isShallowEqual(before.block, after.block),
);

const merge = (all: RootProps | undefined, next: RootProps | undefined) =>
	next
		? {
				...all,
				...next,
				className: joinClasses(all?.className, next.className),
				style: { ...all?.style, ...next.style },
			}
		: all;

/**
 * With this priority, the component that a filter adds is outside of the components of all other filters. So
 * these receive the props that it adds.
 */
export const OUTERMOST = 20;

/**
 * Adds the props of the features to the `wrapperProps` of each block. If two features set the same prop, the
 * later one takes precedence.
 */
export function createBlockListBlockFilter(features: readonly WrapperFeature[]): void {
	const empty: Slots = features.map(() => undefined);
	const withBlockListBlockHooks = (BlockView: ComponentType<BlockProps>) =>
		function BlockWithSupports(props: BlockProps) {
			const { name, clientId, attributes, wrapperProps } = props;
			const [slots, setSlots] = useState(empty);
			const merged = useMemo(() => slots.reduce(merge, wrapperProps), [slots, wrapperProps]);
			return (
				<>
					{features.map(
						(feature, index) =>
							feature.attributeKeys.some((key) => attributes[key]) &&
							feature.hasSupport(name) && (
								<SupportPropsProbe
									key={index}
									index={index}
									useBlockProps={feature.useBlockProps}
									setSlots={setSlots}
									block={{ name, clientId, ...pickAttributes(attributes, feature.attributeKeys) }}
								/>
							),
					)}
					<BlockView {...props} wrapperProps={merged} />
				</>
			);
		};
	addFilter('editor.BlockListBlock', 'core/editor/hooks', withBlockListBlockHooks, OUTERMOST);
}
