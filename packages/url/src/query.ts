import { getQueryString } from './parts';
import { safeDecodeURIComponent, safeEncodeURIComponent } from './decode';

export type QueryValue =
	| string
	| number
	| boolean
	| null
	| undefined
	| readonly QueryValue[]
	| { readonly [key: string]: QueryValue };

export type QueryArgs = Readonly<Record<string, QueryValue>>;

/** A value that was read from a query: a string, or a list or a record of such values. */
export type ParsedQueryValue = string | { [key: string]: ParsedQueryValue } | ParsedQueryValue[];
export type ParsedQueryArgs = Record<string, ParsedQueryValue>;

function write(name: string, value: QueryValue, pairs: string[]): void {
	if (value === undefined) {
		return;
	}
	if (typeof value === 'object' && value !== null) {
		for (const [key, member] of Object.entries(value)) {
			write(`${name}[${key}]`, member, pairs);
		}
		return;
	}
	pairs.push(`${safeEncodeURIComponent(name)}=${safeEncodeURIComponent(value ?? '')}`);
}

/**
 * Returns the arguments as a query string. The members of lists and records are written as `name[key]=value`,
 * which the server reads as a list or record again.
 */
export function buildQueryString(args: QueryArgs): string {
	const pairs: string[] = [];
	for (const [name, value] of Object.entries(args)) {
		write(name, value, pairs);
	}
	return pairs.join('&');
}

const isRecord = (value: unknown): value is Record<string, ParsedQueryValue> =>
	typeof value === 'object' && value !== null;

function assign(target: Record<string, ParsedQueryValue>, path: string[], value: string): void {
	let holder = target;
	for (const [index, key] of path.slice(0, -1).entries()) {
		const next = path[index + 1]!;
		const present = Object.hasOwn(holder, key) ? holder[key] : undefined;
		const member = isRecord(present) ? present : /^\d*$/.test(next) ? [] : {};
		define(holder, key, member);
		holder = member as Record<string, ParsedQueryValue>;
	}
	define(holder, path.at(-1)!, value);
}

/**
 * Sets a property of the record itself, whatever the name is. In a list, an empty name stands for the next
 * index.
 */
function define(holder: Record<string, ParsedQueryValue>, key: string, value: ParsedQueryValue) {
	const name = key === '' && Array.isArray(holder) ? String(holder.length) : key;
	if (Array.isArray(holder) && Number(name) > holder.length) {
		holder.push(value);
		return;
	}
	Object.defineProperty(holder, name, {
		value,
		configurable: true,
		enumerable: true,
		writable: true,
	});
}

/** Returns all arguments of the query, including lists and records. */
export function getQueryArgs(url: string): ParsedQueryArgs {
	const args: ParsedQueryArgs = {};
	for (const pair of (getQueryString(url) ?? '').replace(/\+/g, '%20').split('&')) {
		const separator = pair.indexOf('=');
		const name = safeDecodeURIComponent(separator < 0 ? pair : pair.slice(0, separator));
		const value = separator < 0 ? '' : safeDecodeURIComponent(pair.slice(separator + 1));
		if (name) {
			const [key, ...members] = name.replace(/\]/g, '').split('[');
			assign(args, [key!, ...members], value);
		}
	}
	return args;
}

export function getQueryArg(url: string, name: string): ParsedQueryValue | undefined {
	const args = getQueryArgs(url);
	return Object.hasOwn(args, name) ? args[name] : undefined;
}

export const hasQueryArg = (url: string, name: string): boolean =>
	getQueryArg(url, name) !== undefined;

/** Returns the part of the URL before its query, and its fragment. */
function cut(url: string): { base: string; fragment: string } {
	const hash = url.indexOf('#');
	const [address, fragment] = hash < 0 ? [url, ''] : [url.slice(0, hash), url.slice(hash)];
	const question = address.indexOf('?');
	return { base: question < 0 ? address : address.slice(0, question), fragment };
}

function withQuery(url: string, args: QueryArgs): string {
	const { base, fragment } = cut(url);
	const query = buildQueryString(args);
	return `${base}${query ? `?${query}` : ''}${fragment}`;
}

/**
 * Returns the URL with the arguments in its query. An existing argument keeps its position and gets the new
 * value.
 */
export const addQueryArgs = (url: string = '', args: QueryArgs = {}): string =>
	Object.keys(args).length > 0 ? withQuery(url, { ...getQueryArgs(url), ...args }) : url;

/** Returns the URL without the named arguments. */
export const removeQueryArgs = (url: string, ...names: string[]): string =>
	withQuery(
		url,
		Object.fromEntries(Object.entries(getQueryArgs(url)).filter(([name]) => !names.includes(name))),
	);

/** Returns the path with its arguments sorted, so that two paths for the same request are equal. */
export function normalizePath(path: string): string {
	const [base, query] = path.split('?');
	return query
		? `${base}?${query
				.split('&')
				.map((pair) => pair.split('=').map(safeDecodeURIComponent))
				.sort(([a], [b]) => a!.localeCompare(b!))
				.map((pair) => pair.map(safeEncodeURIComponent).join('='))
				.join('&')}`
		: base!;
}
