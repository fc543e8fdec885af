import { createStore, register, select } from '@veltrane/data';
import type { ComponentType } from 'react';

/** The settings with which a format type is registered, besides its name. */
export interface FormatSettings {
	title: string;
	tagName: string;
	/**
	 * The class that marks the format's element. Null means that the type stands for its tag without a class.
	 */
	className: string | null;
	/** The HTML attribute names, by the keys of the format's attributes. */
	attributes?: Readonly<Record<string, string>>;
	keywords?: readonly string[];
	/** Whether the element is one object in the text, whose content isn't edited as text. */
	object?: boolean;
	/** The view that adds the format's controls. Its props depend on the editor that renders it. */
	edit?: ComponentType<never>;
	[setting: string]: unknown;
}

/** A kind of format, such as bold or link, and the element that carries it in HTML. */
export interface FormatType extends FormatSettings {
	/** The namespace, a slash and the name, such as "core/bold". */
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

/**
 * Returns the type registered for this tag without a class. "core/unknown" is returned only if no other type
 * is registered for it.
 */
export function getFormatTypeForBareElement(
	types: FormatTypes,
	tagName: string,
): FormatType | undefined {
	const owners = types.filter((type) => type.className === null && type.tagName === tagName);
	return owners.find((type) => type.name !== 'core/unknown') ?? owners[0];
}

/** Returns the type whose class is one of those in a `class` attribute. */
export function getFormatTypeForClassName(
	types: FormatTypes,
	className: string,
): FormatType | undefined {
	const classes = className.split(' ');
	return types.find((type) => type.className !== null && classes.includes(type.className));
}

export const store = createStore('core/rich-text', {
	reducer,
	actions,
	selectors: {
		/** Returns all types in the order of registration. */
		getFormatTypes: (types: FormatTypes) => types,
		getFormatType,
		getFormatTypeForBareElement,
		getFormatTypeForClassName,
	},
});
register(store);

/** Returns the types registered now, for the lookups above. */
export const formatTypes = (): FormatTypes => select(store).getFormatTypes();
