interface Positions {
	value?: number | null;
	/**
	 * The number that is being typed, if the caller keeps it separately from the value; null if nothing is
	 * being typed.
	 */
	currentInput?: number | null;
	initialPosition?: number;
}

/** Returns the number that a row starts from if its value is missing or 0. */
export function getDefaultPosition({
	value,
	currentInput,
	initialPosition,
}: Positions): number | undefined {
	const position = Number(currentInput === null ? value : currentInput);
	return Number.isFinite(position) ? position : initialPosition;
}
