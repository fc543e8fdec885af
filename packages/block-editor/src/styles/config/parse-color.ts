import { type Colord, colord, extend } from 'colord';
import a11yPlugin from 'colord/plugins/a11y';
import hwbPlugin from 'colord/plugins/hwb';
import namesPlugin from 'colord/plugins/names';

extend([a11yPlugin, hwbPlugin, namesPlugin]);

/** The colour that a text stands for; nothing for anything else, which would pass for black. */
export function parseColor(value: unknown): Colord | undefined {
	const color = typeof value === 'string' ? colord(value) : undefined;
	return color?.isValid() ? color : undefined;
}

/** The colour in a form that native views can read: they know few of those that CSS has by now. */
export function toNativeColor(value: unknown): string | undefined {
	const color = parseColor(value);
	return /^(?:#|[a-z]+$)/.test(String(value)) ? color && String(value) : color?.toHex();
}
