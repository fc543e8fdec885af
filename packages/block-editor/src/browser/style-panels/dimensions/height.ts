import { parseQuantityAndUnitFromRawValue } from '@veltrane/components/plain';
import { isShareUnit } from '../lengths';

const PX_PER_EM = 16;

const isEm = (unit: string | undefined) => unit === 'em' || unit === 'rem';

/** The height in another unit, where keeping its number would make it absurd; else nothing. */
export function convertHeight(height: string | undefined, to: string): string | undefined {
	const [quantity, from] = parseQuantityAndUnitFromRawValue(height);
	if (quantity === undefined) return undefined;
	if (from === 'px' && isEm(to)) return `${(quantity / PX_PER_EM).toFixed(2)}${to}`;
	if (isEm(from) && to === 'px') return `${Math.round(quantity * PX_PER_EM)}${to}`;
	return isShareUnit(to) && quantity > 100 ? `100${to}` : undefined;
}
