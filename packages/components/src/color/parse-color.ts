import { type Colord, colord, extend } from 'colord';
import a11yPlugin from 'colord/plugins/a11y';
import hwbPlugin from 'colord/plugins/hwb';
import namesPlugin from 'colord/plugins/names';
import oklchPlugin from 'colord/plugins/oklch';

extend([a11yPlugin, hwbPlugin, namesPlugin, oklchPlugin]);

/** Parses a CSS colour. Returns nothing for any other value, which the colour library would take for black. */
export function parseColor(value: unknown): Colord | undefined {
	const color = typeof value === 'string' ? colord(value) : undefined;
	return color?.isValid() ? color : undefined;
}

/** Rewrites a CSS colour for native views, which know only the older notations. */
export function toNativeColor(value: unknown): string | undefined {
	const color = parseColor(value);
	return /^(?:#|[a-z]+$)/.test(String(value)) ? color && String(value) : color?.toHex();
}
