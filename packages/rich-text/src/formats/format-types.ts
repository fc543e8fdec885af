import { createStore, register, select } from '@veltrane/data';
import type { ComponentType } from 'react';

/** What a kind of format is registered with, besides its name. */
export interface FormatSettings {
	title: string;
	tagName: string;
	/** Marks the format's element; null owns the bare tag. */
	className: string | null;
	/** From the format's attribute keys to HTML attribute names. */
	attributes?: Readonly<Record<string, string>>;
	keywords?: readonly string[];
	/** The element stands in the text as one object, its inside isn't edited as text. */
	object?: boolean;
	/** The view that adds the format's controls. What it is given is up to whoever draws it. */
	edit?: ComponentType<never>;
	[setting: string]: unknown;
}

/** A kind of format, such as bold or link, and the element that carries it in HTML. */
export interface FormatType extends FormatSettings {
	/** A namespace, a slash and a name, such as "core/bold". */
	name: string;
}

type FormatTypes = readonly FormatType[];

type Action =
	| { type: 'ADD_FORMAT_TYPES'; formatTypes: FormatTypes }
	| { type: 'REMOVE_FORMAT_TYPES'; names: readonly string[] };

const asList = <T>(oneOrMore: T | readonly T[]): readonly T[] =>
	Array.isArray(oneOrMore) ? (oneOrMore as readonly T[]) : [oneOrMore as T];

function reducer(state: FormatTypes = [], action: Action): FormatTypes {
	switch (action.type) {
		case 'ADD_FORMAT_TYPES': {
			const added = new Map(action.formatTypes.map((type) => [type.name, type]));
			const kept = state.map((type) => added.get(type.name) ?? type);
			return [...kept, ...[...added.values()].filter((type) => !kept.includes(type))];
		}
		case 'REMOVE_FORMAT_TYPES': {
			const kept = state.filter((type) => !action.names.includes(type.name));
			return kept.length === state.length ? state : kept;
		}
		default:
			return state;
	}
}

const actions = {
	addFormatTypes: (formatTypes: FormatType | FormatTypes): Action => ({
		type: 'ADD_FORMAT_TYPES',
		formatTypes: asList(formatTypes),
	}),
	removeFormatTypes: (names: string | readonly string[]): Action => ({
		type: 'REMOVE_FORMAT_TYPES',
		names: asList(names),
	}),
};

export function getFormatType(types: FormatTypes, name: string): FormatType | undefined {
	return types.find((type) => type.name === name);
}

/** The type that owns the bare tag; "core/unknown" only when no other does. */
export function getFormatTypeForBareElement(
	types: FormatTypes,
	tagName: string,
): FormatType | undefined {
	const owners = types.filter((type) => type.className === null && type.tagName === tagName);
	return owners.find((type) => type.name !== 'core/unknown') ?? owners[0];
}

/** The type that owns one of the classes in a class attribute. */
export function getFormatTypeForClassName(
	types: FormatTypes,
	className: string,
): FormatType | undefined {
	const classes = className.split(' ');
	return types.find((type) => type.className !== null && classes.includes(type.className));
}

/** The registered format types. */
export const store = createStore('core/rich-text', {
	reducer,
	actions,
	selectors: {
		/** All types, in the order of registration. */
		getFormatTypes: (types: FormatTypes) => types,
		getFormatType,
		getFormatTypeForBareElement,
		getFormatTypeForClassName,
	},
});
register(store);

/** All types as they are now, for the lookups above. */
export const formatTypes = (): FormatTypes => select(store).getFormatTypes();
