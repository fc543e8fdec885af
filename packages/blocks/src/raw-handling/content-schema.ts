import {
	type ContentSchema,
	type HtmlElement,
	type TagRule,
	getPhrasingContentSchema,
} from '@veltrane/html';
import { hasBlockSupport } from '../registration/registry';
import { getTransformsOfType } from '../transforms';
import type { RawTransform } from '../types';

/** Returns the raw transforms of all block types, each with a function that tests an element. */
export const getRawTransforms = (): RawTransform[] =>
	getTransformsOfType('raw').map((transform) => ({
		...transform,
		isMatch:
			transform.isMatch ??
			((element: HtmlElement) =>
				Boolean(transform.selector && element.matches(transform.selector))),
	}));

function mergeChildren(
	children: TagRule['children'],
	other: TagRule['children'],
): TagRule['children'] {
	return children === '*' || other === '*' ? '*' : { ...children, ...other };
}

function mergeRules(rule: TagRule, other: TagRule): TagRule {
	const merged: TagRule = { ...rule };
	for (const field of Object.keys(other) as (keyof TagRule)[]) {
		const isNew = !rule[field];
		switch (field) {
			case 'children':
				merged.children = isNew ? other.children : mergeChildren(rule.children, other.children);
				break;
			case 'attributes':
			case 'require':
				merged[field] = [...(rule[field] ?? []), ...(other[field] ?? [])];
				break;
			case 'isMatch': {
				const [first, second] = [rule.isMatch, other.isMatch];
				// If one transform accepts every such element, the other's test must not exclude any.
				merged.isMatch =
					first && second ? (element) => first(element) || second(element) : undefined;
				break;
			}
			default:
				Object.assign(merged, { [field]: isNew ? other[field] : undefined });
		}
	}
	return merged;
}

function getSchema(
	{ blockName = '', schema, isMatch }: RawTransform,
	context: string | undefined,
): ContentSchema {
	const rules: ContentSchema =
		typeof schema === 'function'
			? schema({
					phrasingContentSchema: getPhrasingContentSchema(context),
					isPaste: context === 'paste',
				})
			: (schema ?? {});
	const hasAnchor = hasBlockSupport(blockName, 'anchor');
	if (!hasAnchor && !isMatch) {
		return rules;
	}
	return Object.fromEntries(
		Object.entries(rules).map(([name, rule]) => [
			name,
			{
				...rule,
				attributes: [...(rule.attributes ?? []), ...(hasAnchor ? ['id'] : [])],
				isMatch: isMatch as TagRule['isMatch'],
			},
		]),
	);
}

/** Returns the schema of the foreign HTML that these transforms accept together. */
export function getBlockContentSchemaFromTransforms(
	transforms: readonly RawTransform[],
	context?: string,
): ContentSchema {
	const merged: ContentSchema = {};
	for (const transform of transforms) {
		for (const [name, rule] of Object.entries(getSchema(transform, context))) {
			merged[name] = merged[name] ? mergeRules(merged[name], rule) : { ...rule };
		}
	}
	return merged;
}

/** Returns the schema of the foreign HTML that the registered block types accept together. @public */
export const getBlockContentSchema = (context?: string): ContentSchema =>
	getBlockContentSchemaFromTransforms(getRawTransforms(), context);
