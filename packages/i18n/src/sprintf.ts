const placeholder = /%(?:%|(?:(\d+)\$)?([sd]))/g;

/**
 * The format with its placeholders filled: `%s` a text, `%d` a whole number, `%2$s` the second
 * value whatever its place, `%%` a percent sign. A placeholder without a value stays as it is.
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
