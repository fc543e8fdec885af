/** What a phone gets wrong without a word, or only in a developer's build. */
import { fault } from '../runtime/report';
import { isIOS, setup, type SpecType } from '../runtime/setup';
import type { Props, ShadowNode, View } from './view';

const NUMBERS = /^(fontSize|lineHeight|letterSpacing|opacity|zIndex|border\w*Width)$/;

/** Meant for no native view: the first is the navigator's, the others are the editor's own notes. */
const NOTES = /^(visibility|baseColors|style|linkColor|placeholderColor)$/;

/** The families of CSS and lists of fonts. The rich-text view chooses its fonts itself. */
const NO_FONT_OF_IOS = /^(serif|sans-serif|monospace)$|,/;

const flatten = (style: unknown): Props =>
	Array.isArray(style) ? Object.assign({}, ...style.map(flatten)) : ((style || {}) as Props);

/** Whether the code that a host generates can read a value. Only a whole property may be null. */
function fits(value: unknown, { type, properties = [], elementType }: SpecType): boolean {
	if (value === undefined) return true;
	if (elementType) return Array.isArray(value) && value.every((entry) => fits(entry, elementType));
	switch (type) {
		case 'ObjectTypeAnnotation':
			return (
				value instanceof Object &&
				properties.every((one) => fits(Reflect.get(value, one.name), one.typeAnnotation))
			);
		case 'StringTypeAnnotation':
			return typeof value === 'string';
		case 'BooleanTypeAnnotation':
			return typeof value === 'boolean';
		default:
			// Colours have become numbers by now.
			return Number.isFinite(value);
	}
}

/** Judges the values that reach a view, when it is made and whenever they change. */
export function checkValues(view: View, sent: Props): void {
	// Drawings take lengths as texts.
	if (view.name.startsWith('RNSVG')) return;
	for (const [name, value] of Object.entries(sent)) {
		if (value != null && NUMBERS.test(name) && !Number.isFinite(value)) {
			fault(
				`${view.name} takes only a number as ${name}: ${JSON.stringify(value)} (${view.owners})`,
			);
		}
	}
	for (const { name, typeAnnotation } of view.name === 'Marquet' ? setup.marquet : []) {
		if (!fits(sent[name] ?? undefined, typeAnnotation)) {
			fault(`Marquet's spec takes no ${name} = ${JSON.stringify(sent[name])} (${view.owners})`);
		}
	}
	if (isIOS && view.name !== 'Marquet' && NO_FONT_OF_IOS.test(String(sent.fontFamily))) {
		fault(`iOS has no font "${sent.fontFamily}" (${view.owners})`);
	}
}

/** React Native leaves out the styles that it doesn't know, and the colours that it can't read. */
export function checkStyle(view: View, sent: Props): void {
	const given = view.fiber?.pendingProps ?? {};
	for (const [name, value] of Object.entries(flatten(given.style))) {
		if (sent[name] != null || NOTES.test(name)) continue;
		if (value != null) {
			fault(
				`A style never reaches ${view.name}: ${name} = ${JSON.stringify(value)} (${view.owners})`,
			);
		} else if (given[name] != null) {
			fault(`The style of ${view.name} wipes out its property ${name} (${view.owners})`);
		}
	}
}

export function checkChild({ view }: ShadowNode, child: ShadowNode): void {
	if (child.view.name === 'RCTRawText' && !view.isText) {
		fault(`Text outside a text view: "${child.props.text}" (${view.owners})`);
	}
}
