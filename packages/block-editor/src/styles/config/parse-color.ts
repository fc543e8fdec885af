import { type Colord, colord, extend } from 'colord';
import a11yPlugin from 'colord/plugins/a11y';
import namesPlugin from 'colord/plugins/names';

extend([a11yPlugin, namesPlugin]);

/** The colour that a text stands for; nothing for anything else, which would pass for black. */
export function parseColor(value: unknown): Colord | undefined {
	const color = typeof value === 'string' ? colord(value) : undefined;
	return color?.isValid() ? color : undefined;
}
