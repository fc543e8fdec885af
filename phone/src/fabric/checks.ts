/** Finds mistakes that a phone ignores silently, or reports only in a development build. */
import { fault } from '../runtime/report';
import { isIOS, setup, type SpecType } from '../runtime/setup';
import type { Props, ShadowNode, View } from './view';

const NUMBERS = /^(fontSize|lineHeight|letterSpacing|opacity|zIndex|border\w*Width)$/;

/**
 * Styles that no native view needs: `visibility` belongs to the navigation package, the others are read by
 * the editor itself.
 */
const NOTES = /^(visibility|baseColors|style|linkColor|placeholderColor)$/;

/**
 * Font families that iOS doesn't have: the generic families of CSS and lists of families. The rich-text view
 * isn't checked, because it chooses its fonts itself.
 */
const NO_FONT_OF_IOS = /^(serif|sans-serif|monospace)$|,/;

const flatten = (style: unknown): Props =>
	Array.isArray(style) ? Object.assign({}, ...style.map(flatten)) : ((style || {}) as Props);

/**
 * Whether the host's generated native code can read a value of this type. Null is only allowed as the value
 * of a whole property.
 */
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
			// Numbers, and colours, which React Native has already converted to numbers.
			return Number.isFinite(value);
	}
}

/** Checks the values that a view receives when it is created and whenever they change. */
export function checkValues(view: View, sent: Props): void {
	// The views of drawings accept lengths as strings.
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
	const { linkTextColor } = (sent.text ?? {}) as { linkTextColor?: string };
	if (linkTextColor && !/^#[\da-f]{6}$/i.test(linkTextColor)) {
		fault(`Phones can't read ${linkTextColor}, and Android crashes (${view.owners})`);
	}
	if (isIOS) checkForIOS(view, sent);
}

function checkForIOS(view: View, sent: Props): void {
	if (view.name !== 'Marquet' && NO_FONT_OF_IOS.test(String(sent.fontFamily))) {
		fault(`iOS has no font "${sent.fontFamily}" (${view.owners})`);
	}
	const actions = (sent.accessibilityActions ?? []) as { label?: string }[];
	if (actions.some(({ label }) => !label)) {
		fault(`iOS offers an action by its English name (${view.owners})`);
	}
	if (sent.mediaPlaybackRequiresUserAction === false && !sent.allowsInlineMediaPlayback) {
		fault(`iOS opens a film that starts by itself over the whole screen (${view.owners})`);
	}
}

/**
 * Reports the styles that a view was given but never receives. React Native drops unknown styles and
 * unreadable colours without a warning.
 */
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
