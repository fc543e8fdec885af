import { round, toPixels } from './units';
import type { LengthContext } from './units';

const DECIMAL = /^[-+]?(\d+\.?\d*|\.\d+)(e[-+]?\d+)?$/i;

const SIGN = /\s*([-+])/y;
const FACTOR_SIGN = /\s*([*/])/y;
const OPERAND = /\s*(\d*\.?\d+)([a-z]+|%)?/iy;
const CALL = /\s*(min|max|clamp|calc)\(/y;
const OPEN = /\s*\(/y;
const CLOSE = /\s*\)/y;

const FUNCTIONS: Record<string, (...values: number[]) => number> = {
	calc: (value = NaN) => value,
	min: Math.min,
	max: Math.max,
	clamp: (lower, preferred, upper, ...more) =>
		upper === undefined || more.length > 0
			? NaN
			: preferred! < lower!
				? lower!
				: Math.min(preferred!, upper),
};

/**
 * Calculates a CSS length, or an expression of lengths, in whole pixels. Each length is rounded before the
 * calculation. Returns NaN if the result can't be known.
 */
export function evaluate(text: string, context: LengthContext): number {
	const source = text.trim();
	if (DECIMAL.test(source)) {
		return round(Number(source));
	}

	let position = 0;
	let isCombined = false;
	const lengths: number[] = [];

	const take = (pattern: RegExp) => {
		pattern.lastIndex = position;
		const match = pattern.exec(source);
		position += match?.[0].length ?? 0;
		return match;
	};

	function sum(): number {
		let value = product();
		for (let sign = take(SIGN); sign; sign = take(SIGN)) {
			isCombined = true;
			value += sign[1] === '+' ? product() : -product();
		}
		return value;
	}

	function product(): number {
		let value = signed();
		for (let sign = take(FACTOR_SIGN); sign; sign = take(FACTOR_SIGN)) {
			isCombined = true;
			value *= sign[1] === '*' ? signed() : 1 / signed();
		}
		return value;
	}

	const signed = () => (take(SIGN)?.[1] === '-' ? -operand() : operand());

	function operand(): number {
		const call = take(CALL);
		if (call) {
			const values = readArguments(source, position);
			// Moves past the arguments, the commas between them and the closing parenthesis.
			position += values.join().length + 1;
			const known = values.map((value) => evaluate(value, context)).filter(Number.isFinite);
			return addLength(FUNCTIONS[call[1]!]!(...known));
		}
		if (take(OPEN)) {
			const value = sum();
			return take(CLOSE) ? value : NaN;
		}
		const [, amount, unit] = take(OPERAND) ?? [];
		return unit ? addLength(toPixels(Number(amount), unit, context), unit) : Number(amount);
	}

	// Notes a percentage as 0, which makes the result of an expression NaN below: within an expression, the
	// length that the percentage refers to can't be known.
	const addLength = (value: number, unit?: string) => {
		lengths.push(unit === '%' ? 0 : value);
		return value;
	};

	const value = sum();
	const isWhole = position === source.length && lengths.length > 0;
	const isKnown = !isCombined || (value !== 0 && !lengths.includes(0));
	return isWhole && isKnown && Number.isFinite(value) ? round(value) : NaN;
}

/** Returns the arguments of a function call. `start` is the position after the opening parenthesis. */
function readArguments(source: string, start: number): string[] {
	const found = [''];
	let depth = 1;
	for (const character of source.slice(start)) {
		depth += character === '(' ? 1 : character === ')' ? -1 : 0;
		if (depth === 0) {
			break;
		}
		if (character === ',' && depth === 1) {
			found.push('');
		} else {
			found[found.length - 1] += character;
		}
	}
	return found;
}
