import { RichTextData } from '@veltrane/rich-text';

import { isPlainRecord } from '../store/is-plain-record';
import type { BlockAttributeSchema } from '../types';

/** Whether the value is of the named type; a name that isn't known accepts every value. */
export function isOfType(value: unknown, type: string): boolean {
	switch (type) {
		case 'rich-text':
			return value instanceof RichTextData;
		case 'string':
		case 'boolean':
			return typeof value === type;
		case 'number':
		case 'integer':
			return typeof value === 'number';
		case 'object':
			return isPlainRecord(value);
		case 'array':
			return Array.isArray(value);
		case 'null':
			return value === null;
		default:
			return true;
	}
}

export function isOfTypes(value: unknown, types: readonly string[]): boolean {
	return types.some((type) => isOfType(value, type));
}

export function isValidByType(value: unknown, type: BlockAttributeSchema['type']): boolean {
	if (type === undefined) return true;
	return typeof type === 'string' ? isOfType(value, type) : isOfTypes(value, type);
}

export function isValidByEnum(value: unknown, choices: BlockAttributeSchema['enum']): boolean {
	return !Array.isArray(choices) || choices.includes(value);
}
