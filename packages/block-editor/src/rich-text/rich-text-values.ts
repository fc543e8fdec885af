import {
	type Block,
	__unstableGetBlockProps as getBlockProps,
	getBlockType,
	getSaveElement,
} from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { RawHTML } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';
import { Component, type ReactNode, createElement, isValidElement } from 'react';
import { Content, valueToHTMLString } from './content';

/** Marks the position of a block's inner blocks in its saved markup. */
const InnerBlocksPlace = () => null;

type Found = RichTextData | typeof InnerBlocksPlace;
type Schemas = Readonly<Record<string, { source?: string; query?: Schemas } | undefined>>;
type Values = Readonly<Record<string, unknown>>;

/**
 * Returns the HTML of each attribute that holds rich text, including those in lists, such as the cells of a
 * table.
 */
const textsOf = (schemas: Schemas, values: Values): string[] =>
	Object.entries(values).flatMap(([key, value]) => {
		const { source, query } = schemas[key] ?? {};
		if (query && Array.isArray(value)) return value.flatMap((item) => textsOf(query, item));
		return source === 'rich-text' && value ? [valueToHTMLString(value as string)] : [];
	});

const toData = (value: unknown): RichTextData =>
	value instanceof RichTextData
		? value
		: RichTextData.fromHTMLString(valueToHTMLString(value as string));

function walk(node: unknown, texts: readonly string[]): Found[] {
	if (Array.isArray(node)) return node.flatMap((item) => walk(item, texts));
	if (!isValidElement<Values>(node)) return [];
	const { type, props } = node;
	if (type === InnerBlocksPlace) return [InnerBlocksPlace];
	if (type === Content) return [toData(props.value)];
	if (type === RawHTML) {
		// Built-in blocks save their texts with `RawHTML`, so that saving needs no view components.
		const { children } = props;
		const isText = children instanceof RichTextData || texts.includes(children as string);
		return isText ? [toData(children)] : [];
	}
	if (typeof type !== 'function') return walk(props.children, texts);
	const output =
		type.prototype instanceof Component
			? new (type as new (props: Values) => Component)(props).render()
			: (type as (props: Values) => ReactNode)(props);
	return walk(output, texts);
}

/** Returns the texts that the block itself saves, with a marker at the position of its inner blocks. */
function scan({ name, attributes }: Block): Found[] {
	const { skipFilters } = getBlockProps;
	getBlockProps.skipFilters = true;
	try {
		const place = createElement(InnerBlocksPlace) as unknown as Block[];
		const texts = textsOf((getBlockType(name)?.attributes ?? {}) as Schemas, attributes);
		return walk(getSaveElement(name, attributes, place), texts);
	} catch {
		// If the block's `save` function fails, the block counts as one without texts.
		return [];
	} finally {
		getBlockProps.skipFilters = skipFilters;
	}
}

const valuesOf = withWeakMapCache((block: Block): RichTextData[] =>
	scan(block).flatMap((found) =>
		found instanceof RichTextData ? found : getRichTextValues(block.innerBlocks),
	),
);

/** Returns all rich texts of the blocks, in the order in which they are saved. */
export const getRichTextValues = (blocks: readonly Block[] = []): RichTextData[] =>
	blocks.flatMap(valuesOf);
