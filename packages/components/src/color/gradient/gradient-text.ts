/** The types of gradients that can be drawn and edited. */
export const gradients = { linear: 'linear-gradient', radial: 'radial-gradient' } as const;

export type GradientType = (typeof gradients)[keyof typeof gradients];

/** Returns the type of gradient that a colour value is, or false for a plain colour. */
export function getGradientType(value?: string | null): GradientType | false {
	return [gradients.radial, gradients.linear].find((type) => value?.includes(type)) ?? false;
}

export const isGradient = (value?: string | null): boolean => Boolean(getGradientType(value));

/** The parts of a CSS gradient. A part that isn't edited keeps its original text. */
export interface GradientTree {
	/** The name of the CSS function, such as "linear-gradient". */
	type: string;
	/** The direction of a linear gradient in degrees. Without a direction, the gradient runs downwards. */
	orientation?: { type: 'angular'; value: string };
	/** The shape, size and position of a radial gradient. */
	shape?: string;
	/** The colours, each with its positions. */
	colorStops: readonly string[];
}

/** The gradient that a new gradient starts from, and that replaces a text that is no gradient. */
export const DEFAULT_GRADIENT =
	'linear-gradient(135deg, rgba(6, 147, 227, 1) 0%, rgb(155, 81, 224) 100%)';

/** The angle of a linear gradient that specifies none, in degrees. */
export const DEFAULT_LINEAR_GRADIENT_ANGLE = 180;

/** The angle of a gradient that runs to a side or a corner, in degrees. */
export const DIRECTIONAL_ORIENTATION_ANGLE_MAP: Readonly<Record<string, number>> = {
	top: 0,
	'top right': 45,
	'right top': 45,
	right: 90,
	'right bottom': 135,
	'bottom right': 135,
	bottom: 180,
	'bottom left': 225,
	'left bottom': 225,
	left: 270,
	'top left': 315,
	'left top': 315,
};

/** Splits a CSS list at the commas that are outside parentheses. */
export function splitList(text: string): string[] {
	const parts = [''];
	let depth = 0;
	for (const character of text) {
		if (character === ',' && depth === 0) {
			parts.push('');
			continue;
		}
		parts.push(parts.pop() + character);
		if (character === '(') {
			depth++;
		} else if (character === ')') {
			depth--;
		}
	}
	return parts.map((part) => part.trim()).filter(Boolean);
}

/**
 * Matches the part of a gradient that may come before the colours: a direction, shape, position or colour
 * space.
 */
const BEFORE_STOPS = /^(?:(?:to|at|in|circle|ellipse)\b|closest|farthest|[-+.\d])/;

/** Splits a CSS gradient into its parts. Returns undefined unless the text is exactly one gradient. */
export function parseGradient(text: string): GradientTree | undefined {
	const [, type, list] = /^([\w-]*(?:linear|radial)-gradient)\((.*)\)$/s.exec(text.trim()) ?? [];
	if (!type || !list) {
		return undefined;
	}
	const [first = '', ...rest] = splitList(list);
	if (!BEFORE_STOPS.test(first)) {
		return { type, colorStops: [first, ...rest] };
	}
	if (type.endsWith(gradients.radial)) {
		return { type, shape: first, colorStops: rest };
	}
	const angle = readAngle(first);
	return {
		type,
		...(angle !== undefined && { orientation: { type: 'angular', value: String(angle) } }),
		colorStops: rest,
	};
}

const DEGREES: Readonly<Record<string, number>> = {
	deg: 1,
	grad: 0.9,
	rad: 180 / Math.PI,
	turn: 360,
};

/**
 * Converts a CSS direction such as "to left" or "0.5turn" to whole degrees from 0 to 360. Returns undefined
 * if the text isn't a direction.
 */
function readAngle(direction: string): number | undefined {
	const side = DIRECTIONAL_ORIENTATION_ANGLE_MAP[direction.replace(/^to\s+/, '')];
	const [, amount, unit = ''] = /^([-+.\d]+)([a-z]+)$/.exec(direction) ?? [];
	const angle = side ?? Math.round(Number(amount) * (DEGREES[unit] ?? NaN));
	if (Number.isNaN(angle)) {
		return undefined;
	}
	return angle >= 0 && angle <= 360 ? angle : ((angle % 360) + 360) % 360;
}

/**
 * Returns the parts of the topmost gradient in the text, or those of the default gradient if the text has
 * none.
 */
export const getGradientAstWithDefault = (text = ''): { gradientAST: GradientTree } => ({
	gradientAST: parseGradient(splitList(text)[0] ?? '') ?? parseGradient(DEFAULT_GRADIENT)!,
});

/** Returns the CSS text of a gradient. Parsing that text gives the same parts. */
export function serializeGradient({ type, orientation, shape, colorStops }: GradientTree): string {
	const before = type.endsWith(gradients.radial) ? shape : orientation && `${orientation.value}deg`;
	return `${type}(${[before, ...colorStops].filter(Boolean).join(', ')})`;
}
