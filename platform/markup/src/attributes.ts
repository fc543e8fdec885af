import { escapeAttribute, isValidAttributeName } from './escape';
import { styleText } from './style';

/** Present or absent: their presence alone counts, so they are written without a value. */
const BOOLEAN = new Set(
	(
		'allowfullscreen allowpaymentrequest allowusermedia async autofocus autoplay checked controls default defer ' +
		'disabled download formnovalidate hidden inert ismap itemscope loop multiple muted nomodule novalidate open ' +
		'playsinline readonly required reversed selected typemustmatch'
	).split(' '),
);

/** Take the words "true" and "false" as values. */
const TRUE_OR_FALSE = new Set([
	'contenteditable',
	'draggable',
	'spellcheck',
	'translate',
	'autocapitalize',
]);

/** Properties of the element factory that are no attributes. */
const NOT_WRITTEN = new Set([
	'children',
	'dangerouslySetInnerHTML',
	'key',
	'ref',
	'suppressContentEditableWarning',
	'suppressHydrationWarning',
]);

const RENAMED: Record<string, string> = {
	acceptCharset: 'accept-charset',
	className: 'class',
	htmlFor: 'for',
	httpEquiv: 'http-equiv',
	xmlnsXlink: 'xmlns:xlink',
};

/** Attributes of drawings whose names hold capitals. */
const KEEPS_CASE = new Set(
	(
		'attributeName attributeType baseFrequency baseProfile calcMode clipPathUnits diffuseConstant edgeMode ' +
		'filterUnits glyphRef gradientTransform gradientUnits kernelMatrix kernelUnitLength keyPoints keySplines ' +
		'keyTimes lengthAdjust limitingConeAngle markerHeight markerUnits markerWidth maskContentUnits maskUnits ' +
		'numOctaves pathLength patternContentUnits patternTransform patternUnits pointsAtX pointsAtY pointsAtZ ' +
		'preserveAlpha preserveAspectRatio primitiveUnits refX refY repeatCount repeatDur requiredExtensions ' +
		'requiredFeatures specularConstant specularExponent spreadMethod startOffset stdDeviation stitchTiles ' +
		'surfaceScale systemLanguage tableValues targetX targetY textLength viewBox viewTarget xChannelSelector ' +
		'yChannelSelector zoomAndPan'
	).split(' '),
);

/** Attributes of drawings that are written with hyphens. */
const HYPHENATED = new Set(
	(
		'accentHeight alignmentBaseline arabicForm baselineShift capHeight clipPath clipRule colorInterpolation ' +
		'colorInterpolationFilters colorProfile colorRendering dominantBaseline enableBackground fillOpacity fillRule ' +
		'floodColor floodOpacity fontFamily fontSize fontSizeAdjust fontStretch fontStyle fontVariant fontWeight ' +
		'glyphName glyphOrientationHorizontal glyphOrientationVertical horizAdvX horizOriginX imageRendering ' +
		'letterSpacing lightingColor markerEnd markerMid markerStart overlinePosition overlineThickness paintOrder ' +
		'panose1 pointerEvents renderingIntent shapeRendering stopColor stopOpacity strikethroughPosition ' +
		'strikethroughThickness strokeDasharray strokeDashoffset strokeLinecap strokeLinejoin strokeMiterlimit ' +
		'strokeOpacity strokeWidth textAnchor textDecoration textRendering transformOrigin underlinePosition ' +
		'underlineThickness unicodeBidi unicodeRange unitsPerEm vAlphabetic vHanging vIdeographic vMathematical ' +
		'vectorEffect vertAdvY vertOriginX vertOriginY wordSpacing writingMode xHeight'
	).split(' '),
);

const PREFIXED = /^(xlink|xml)([A-Z].*)$/;
const HANDLER = /^on[A-Z]/;

/** How a property is written: its attribute's name, and what its value means. */
interface Attribute {
	name: string;
	meaning: 'text' | 'presence' | 'true-or-false';
}

function describe(property: string): Attribute | undefined {
	if (NOT_WRITTEN.has(property) || HANDLER.test(property) || !isValidAttributeName(property))
		return undefined;
	const name = attributeName(property);
	if (BOOLEAN.has(name)) return { name, meaning: 'presence' };
	if (TRUE_OR_FALSE.has(name) || /^(aria|data)-/.test(name))
		return { name, meaning: 'true-or-false' };
	return { name, meaning: 'text' };
}

function attributeName(property: string): string {
	const renamed = RENAMED[property];
	if (renamed) return renamed;
	if (KEEPS_CASE.has(property)) return property;
	if (HYPHENATED.has(property))
		return property.replace(/[A-Z]|1$/g, (part) => `-${part.toLowerCase()}`);
	const prefixed = PREFIXED.exec(property);
	if (prefixed) return `${prefixed[1]}:${prefixed[2]!.toLowerCase()}`;
	return property.toLowerCase();
}

// Save functions use the same few properties over and over.
const described = new Map<string, Attribute | undefined>();

function attributeOf(property: string): Attribute | undefined {
	let attribute = described.get(property);
	if (attribute === undefined && !described.has(property)) {
		attribute = describe(property);
		described.set(property, attribute);
	}
	return attribute;
}

/** The attributes of a start tag, in the order of the properties, each with a blank in front of it. */
export function attributesText(props: Record<string, unknown>): string {
	let text = '';
	for (const property in props) {
		const value = props[property];
		if (value === undefined || value === null || property === 'children') continue;
		const kind = typeof value;
		if (kind === 'function' || kind === 'symbol') continue;
		const attribute = attributeOf(property);
		if (!attribute) continue;

		if (attribute.meaning === 'presence') {
			if (value === false || value === 0) continue;
			text += ` ${attribute.name}`;
			// The one whose value says more than its presence.
			if (attribute.name !== 'download' || value === true || value === '') continue;
		} else {
			if (kind === 'boolean' && attribute.meaning === 'text') continue;
			if (property === 'style' && kind === 'object') {
				const style = styleText(value as Record<string, unknown>);
				if (style) text += ` style="${escapeAttribute(style)}"`;
				continue;
			}
			text += ` ${attribute.name}`;
		}
		text += `="${escapeAttribute(kind === 'string' ? (value as string) : String(value))}"`;
	}
	return text;
}
