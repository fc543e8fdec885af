import type { NativeRichTextOwnProps } from './native/types';

/** What the native field takes as the block says it. */
const PASSED_ON = [
	'tagName',
	'reversed',
	'start',
	'placeholder',
	'placeholderTextColor',
	'preserveWhiteSpace',
	'withoutInteractiveFormatting',
	'unstableOnFocus',
	'__unstableMobileNoFocusOnMount',
	'deleteEnter',
	'textAlign',
	'selectionColor',
	'tagsToEliminate',
	'disableEditingMenu',
	'disableSuggestions',
	'disableAutocorrection',
	'fontSize',
	'fontFamily',
	'fontWeight',
	'fontStyle',
	'minWidth',
	'maxWidth',
	'containerWidth',
	'onBlur',
	'id',
	'style',
	'accessibilityLabel',
] as const satisfies readonly (keyof NativeRichTextOwnProps)[];

export type PassedOn = Pick<NativeRichTextOwnProps, (typeof PASSED_ON)[number]>;

export const passOn = (props: PassedOn): PassedOn =>
	Object.fromEntries(
		PASSED_ON.filter((name) => props[name] !== undefined).map((name) => [name, props[name]]),
	);
