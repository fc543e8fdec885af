import { escapeAttribute, isValidAttributeName } from './escape';
import { styleText } from './style';

/** Attributes whose presence alone counts, so that they are written without a value. */
const BOOLEAN = new Set(
	(
		'allowfullscreen allowpaymentrequest allowusermedia async autofocus autoplay checked controls default defer ' +
		'disabled download formnovalidate hidden inert ismap itemscope loop multiple muted nomodule novalidate open ' +
		'playsinline readonly required reversed selected typemustmatch'
	).split(' '),
);

/** Attributes whose value is the word "true" or "false". */
const TRUE_OR_FALSE = new Set([
	'contenteditable',
	'draggable',
	'spellcheck',
	'translate',
	'autocapitalize',
]);

/** Properties of React elements that aren't attributes. */
const NOT_WRITTEN = new Set([
	'children',
	'dangerouslySetInnerHTML',
	'key',
	'ref',
	'suppressContentEditableWarning',
	'suppressHydrationWarning',
]);

const RENAMED = new Map([
	['acceptCharset', 'accept-charset'],
	['className', 'class'],
	['htmlFor', 'for'],
	['httpEquiv', 'http-equiv'],
	['xmlnsXlink', 'xmlns:xlink'],
]);

/** Attributes of drawings whose names contain capitals. */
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

/**
 * Returns the text of an attribute's value, true to write only the attribute's name, or false to write
 * neither.
 */
type ValueWriter = (value: unknown) => string | boolean;

const writeText: ValueWriter = (value) => typeof value !== 'boolean' && String(value);
const writePresence: ValueWriter = (value) => value !== false && value !== 0;
const writeStyle: ValueWriter = (value) =>
	typeof value === 'object' ? styleText(value as Record<string, unknown>) || false : String(value);
/** The attribute `download` can have a text, the file's new name. Otherwise its presence alone counts. */
const writeDownload: ValueWriter = (value) =>
	typeof value === 'boolean' || value === '' ? value !== false : String(value);

interface Attribute {
	name: string;
	write: ValueWriter;
}

function describe(property: string): Attribute | null {
	if (NOT_WRITTEN.has(property) || HANDLER.test(property) || !isValidAttributeName(property))
		return null;
	const name = attributeName(property);
	return { name, write: writerOf(name) };
}

function writerOf(name: string): ValueWriter {
	if (name === 'style') return writeStyle;
	if (name === 'download') return writeDownload;
	if (BOOLEAN.has(name)) return writePresence;
	return TRUE_OR_FALSE.has(name) || /^(aria|data)-/.test(name) ? String : writeText;
}

function attributeName(property: string): string {
	const renamed = RENAMED.get(property);
	if (renamed) return renamed;
	if (KEEPS_CASE.has(property)) return property;
	if (HYPHENATED.has(property))
		return property.replace(/[A-Z]|1$/g, (part) => `-${part.toLowerCase()}`);
	const prefixed = PREFIXED.exec(property);
	if (prefixed) return `${prefixed[1]}:${prefixed[2]!.toLowerCase()}`;
	return property.toLowerCase();
}

// The attributes by their property, because save functions use the same few properties over and over. Null
// stands for a property that isn't written.
const described = new Map<string, Attribute | null>();

function attributeOf(property: string): Attribute | null {
	let attribute = described.get(property);
	if (attribute === undefined) described.set(property, (attribute = describe(property)));
	return attribute;
}

/** Returns the attributes for a start tag in the order of the properties, with a space before each. */
export function attributesText(props: Record<string, unknown>): string {
	let text = '';
	for (const property in props) {
		const value = props[property];
		if (value === undefined || value === null) continue;
		if (typeof value === 'function' || typeof value === 'symbol') continue;
		const attribute = attributeOf(property);
		if (!attribute) continue;
		const written = attribute.write(value);
		if (written === false) continue;
		text +=
			written === true ? ` ${attribute.name}` : ` ${attribute.name}="${escapeAttribute(written)}"`;
	}
	return text;
}
