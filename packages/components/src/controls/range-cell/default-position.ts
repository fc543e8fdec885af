interface Positions {
	value?: number | null;
	/** What is being typed, where the owner keeps that apart; null for nothing. */
	currentInput?: number | null;
	initialPosition?: number;
}

/** Where a row begins that has no value, or 0. */
export function getDefaultPosition({
	value,
	currentInput,
	initialPosition,
}: Positions): number | undefined {
	const position = Number(currentInput === null ? value : currentInput);
	return Number.isFinite(position) ? position : initialPosition;
}
