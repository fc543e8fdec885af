const placeholder = /%(?:%|(?:(\d+)\$)?([sd]))/g;

/**
 * Returns the format with its placeholders filled: `%s` with a text, `%d` with a whole number, `%2$s` with
 * the second value wherever it stands, and `%%` with a percent sign. A placeholder without a value stays as
 * it is.
 */
export function sprintf(format: string, ...values: (string | number | undefined)[]): string {
	let next = 0;
	return format.replace(placeholder, (found: string, position?: string, type?: string) => {
		if (!type) {
			return '%';
		}
		const value = values[position ? Number(position) - 1 : next++];
		if (value === undefined) {
			return found;
		}
		return String(type === 'd' ? Math.trunc(Number(value)) : value);
	});
}
