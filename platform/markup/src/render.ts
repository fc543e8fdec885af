import type { ReactNode } from 'react';

import { attributesText } from './attributes';
import { escapeHTML } from './escape';
import { joinRawHTML, RawHTML, type RawHTMLProps } from './raw-html';

const VOID = new Set(
	'area base br col embed hr img input link meta param source track wbr'.split(' '),
);

type Props = Record<string, unknown> & { children?: unknown };

/**
 * Any object with a type and props counts as an element, also the plain records in blocks that were saved
 * earlier.
 */
interface Element {
	type: unknown;
	props: Props;
}

const CONTEXT: unique symbol = Symbol.for('react.context');
const CONSUMER: unique symbol = Symbol.for('react.consumer');
const MEMO: unique symbol = Symbol.for('react.memo');
const FORWARD_REF: unique symbol = Symbol.for('react.forward_ref');

interface Context {
	$$typeof: typeof CONTEXT;
	_currentValue: unknown;
}

/** The context values that are provided around an element, beginning with the nearest. */
interface Provided {
	context: Context;
	value: unknown;
	outer: Provided | undefined;
}

function readContext(context: Context, provided: Provided | undefined): unknown {
	for (let entry = provided; entry; entry = entry.outer) {
		if (entry.context === context) return entry.value;
	}
	return context._currentValue;
}

/**
 * Returns the HTML of an element tree, in the one form in which posts are saved and compared. Components are
 * called once, without hooks.
 */
export function renderToHTML(node: ReactNode): string {
	return render(node, undefined);
}

function render(node: unknown, provided: Provided | undefined): string {
	switch (typeof node) {
		case 'string':
			return escapeHTML(node);
		case 'number':
		case 'bigint':
			return String(node);
		case 'object':
			if (node === null) return '';
			if (Array.isArray(node)) return renderList(node, provided);
			if ('props' in node && 'type' in node) return renderElement(node as Element, provided);
			if (Symbol.iterator in node) return renderList(node as Iterable<unknown>, provided);
	}
	return '';
}

function renderList(nodes: Iterable<unknown>, provided: Provided | undefined): string {
	let html = '';
	for (const node of nodes) html += render(node, provided);
	return html;
}

function renderElement({ type, props }: Element, provided: Provided | undefined): string {
	if (typeof type === 'string') return renderTag(type, props, provided);
	if (typeof type === 'function') return renderComponent(type as Component, props, provided);
	if (typeof type === 'object' && type) return renderSpecial(type as Special, props, provided);
	// The element is a fragment, or another one that only groups its children.
	return render(props.children, provided);
}

/**
 * The types of elements that are neither tag names nor functions. React marks each kind with its own
 * `$$typeof`.
 */
type Special =
	| Context
	| { $$typeof: typeof CONSUMER; _context: Context }
	| { $$typeof: typeof MEMO; type: unknown }
	| { $$typeof: typeof FORWARD_REF; render: (props: Props, ref: unknown) => unknown };

function renderSpecial(type: Special, props: Props, provided: Provided | undefined): string {
	switch (type.$$typeof) {
		case CONTEXT:
			return render(props.children, { context: type, value: props.value, outer: provided });
		case CONSUMER: {
			const read = props.children as (value: unknown) => unknown;
			return render(read(readContext(type._context, provided)), provided);
		}
		case MEMO:
			return renderElement({ type: type.type, props }, provided);
		case FORWARD_REF:
			return render(type.render(props, props.ref ?? null), provided);
		default:
			return '';
	}
}

interface ClassComponent {
	new (
		props: Props,
		context: unknown,
	): { state?: object | null; context?: unknown; render(): unknown };
	contextType?: Context;
	getDerivedStateFromProps?(props: Props, state: unknown): object | null;
}

type Component = ((props: Props) => unknown) | ClassComponent;

function renderComponent(type: Component, props: Props, provided: Provided | undefined): string {
	if ((type as unknown) === RawHTML && hasOnlyChildren(props)) {
		return joinRawHTML(props.children as RawHTMLProps['children']);
	}
	if (!isClass(type)) return render(type(props), provided);

	const context = type.contextType && readContext(type.contextType, provided);
	const instance = new type(props, context);
	instance.context = context;
	const derived = type.getDerivedStateFromProps?.(props, instance.state);
	if (derived) instance.state = { ...instance.state, ...derived };
	return render(instance.render(), provided);
}

function isClass(type: Component): type is ClassComponent {
	return Boolean(type.prototype && 'isReactComponent' in type.prototype);
}

function hasOnlyChildren(props: Props): boolean {
	for (const name in props) if (name !== 'children' && props[name] !== undefined) return false;
	return true;
}

function renderTag(tag: string, props: Props, provided: Provided | undefined): string {
	const start = `<${tag}${attributesText(props)}`;
	if (VOID.has(tag)) return `${start}/>`;
	const raw = props.dangerouslySetInnerHTML as { __html?: string | null } | null | undefined;
	return `${start}>${raw ? (raw.__html ?? '') : render(props.children, provided)}</${tag}>`;
}
