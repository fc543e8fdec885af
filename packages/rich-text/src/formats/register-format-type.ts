import { dispatch, select } from '@veltrane/data';
import { store } from './format-types';
import type { FormatSettings, FormatType } from './format-types';

const NAME = /^[a-z][a-z0-9-]*\/[a-z][a-z0-9-]*$/;
const CLASS_NAME = /^[_a-zA-Z]+[a-zA-Z0-9_-]*$/;

/** Returns the reason why the candidate can't be registered, if there is one. */
function findFault(candidate: Partial<FormatType>): string | undefined {
	const { name, tagName, className, title, keywords } = candidate;
	const types = select(store);
	if (typeof name !== 'string') {
		return 'Format names must be strings.';
	}
	if (!NAME.test(name)) {
		return 'Format names must contain a namespace prefix, include only lowercase alphanumeric characters or dashes, and start with a letter. Example: my-plugin/my-custom-format';
	}
	if (types.getFormatType(name)) {
		return `Format "${name}" is already registered.`;
	}
	if (typeof tagName !== 'string' || !tagName) {
		return 'Format tag names must be a string.';
	}
	if (className !== null && (typeof className !== 'string' || !className)) {
		return 'Format class names must be a string, or null to handle bare elements.';
	}
	if (className === null) {
		const owner = types.getFormatTypeForBareElement(tagName);
		if (owner && owner.name !== 'core/unknown') {
			return `Format "${owner.name}" is already registered to handle bare tag name "${tagName}".`;
		}
	} else {
		if (!CLASS_NAME.test(className)) {
			return 'A class name must begin with a letter, followed by any number of hyphens, underscores, letters, or numbers.';
		}
		const owner = types.getFormatTypeForClassName(className);
		if (owner) {
			return `Format "${owner.name}" is already registered to handle class name "${className}".`;
		}
	}
	if (!title) {
		return `The format "${name}" must have a title.`;
	}
	if (keywords && keywords.length > 3) {
		return `The format "${name}" can have a maximum of 3 keywords.`;
	}
	if (typeof title !== 'string') {
		return 'Format titles must be strings.';
	}
	return undefined;
}

/** Registers a format type and returns it. An invalid type is reported on the console and not registered. */
export function registerFormatType(name: string, settings: FormatSettings): FormatType | undefined {
	// Copies getters instead of calling them: a title may be a getter that follows the language.
	const candidate = Object.defineProperties(
		{ name } as FormatType,
		Object.getOwnPropertyDescriptors(settings),
	);
	const fault = findFault(candidate);
	if (fault) {
		console.error(fault);
		return undefined;
	}
	dispatch(store).addFormatTypes(candidate);
	return candidate;
}

/** Removes a format type and returns it. An unknown name is reported on the console. */
export function unregisterFormatType(name: string): FormatType | undefined {
	const type = select(store).getFormatType(name);
	if (!type) {
		console.error(`Format ${name} is not registered.`);
		return undefined;
	}
	dispatch(store).removeFormatTypes(name);
	return type;
}
