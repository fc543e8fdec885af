/** The kinds of gradients that can be drawn and edited. */
export const gradients = { linear: 'linear-gradient', radial: 'radial-gradient' } as const;

export type GradientType = (typeof gradients)[keyof typeof gradients];

/** The kind of gradient that a colour value is; false for a plain colour. */
export function getGradientType(value?: string | null): GradientType | false {
	return [gradients.radial, gradients.linear].find((type) => value?.includes(type)) ?? false;
}

export const isGradient = (value?: string | null): boolean => Boolean(getGradientType(value));

/** A CSS gradient in parts; what nobody edits stays as it was written. */
export interface GradientTree {
	/** The CSS function. */
	type: string;
	/** Which way a linear gradient runs, in degrees; down without it. */
	orientation?: { type: 'angular'; value: string };
	/** The size and place of a radial gradient. */
	shape?: string;
	/** Each colour with the places where it stands. */
	colorStops: readonly string[];
}

/** Used for a new gradient, and in place of what is none. */
export const DEFAULT_GRADIENT =
	'linear-gradient(135deg, rgba(6, 147, 227, 1) 0%, rgb(155, 81, 224) 100%)';

/** The degrees of a linear gradient that names none. */
export const DEFAULT_LINEAR_GRADIENT_ANGLE = 180;

/** The degrees of a gradient that runs to a side or a corner. */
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

/** The parts of a CSS list, whose commas stand in no parentheses. */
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

/** What may stand before the colours: a direction, a shape, a place, a colour space. */
const BEFORE_STOPS = /^(?:(?:to|at|in|circle|ellipse)\b|closest|farthest|[-+.\d])/;

/** Takes a CSS gradient apart; nothing for a text that is no single gradient. */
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

/** Whole degrees from 0 to 360. */
function readAngle(direction: string): number | undefined {
	const side = DIRECTIONAL_ORIENTATION_ANGLE_MAP[direction.replace(/^to\s+/, '')];
	const [, amount, unit = ''] = /^([-+.\d]+)([a-z]+)$/.exec(direction) ?? [];
	const angle = side ?? Math.round(Number(amount) * (DEGREES[unit] ?? NaN));
	if (Number.isNaN(angle)) {
		return undefined;
	}
	return angle >= 0 && angle <= 360 ? angle : ((angle % 360) + 360) % 360;
}

/** The parts of the uppermost gradient; those of the default gradient for a text that has none. */
export const getGradientAstWithDefault = (text = ''): { gradientAST: GradientTree } => ({
	gradientAST: parseGradient(splitList(text)[0] ?? '') ?? parseGradient(DEFAULT_GRADIENT)!,
});

/** The CSS text of a gradient, which reads back into the same parts. */
export function serializeGradient({ type, orientation, shape, colorStops }: GradientTree): string {
	const before = type.endsWith(gradients.radial) ? shape : orientation && `${orientation.value}deg`;
	return `${type}(${[before, ...colorStops].filter(Boolean).join(', ')})`;
}
