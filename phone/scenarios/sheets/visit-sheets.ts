/**
 * Checks that all sheets can be read on the narrowest phone, in languages with long words and at large text
 * sizes.
 */
import {
	device,
	expect,
	illegible,
	misplaced,
	reading,
	scenario,
	setTextSize,
} from '@veltrane/phone';
import { tourSheets } from '../tours';

device.width = 320;
device.height = 568;
// Layout that isn't rounded to pixels takes much less time.
device.pixelsPerPoint = 0;

/**
 * Defines the scenario that opens every sheet in a language. Each language has its own file, so that the
 * files run in parallel.
 */
export function readSheets(locale: string): void {
	device.isRTL = locale === 'ar';
	scenario(`can be read in ${locale} at any text size`, async () => {
		const faults = new Set<string>();
		let places = 0;
		await tourSheets(async (place) => {
			places++;
			if (reading().includes('')) faults.add(`${place}: the reader stops where nothing is`);
			for (const size of [1.3, 2, 1]) {
				await setTextSize(size);
				for (const fault of [...illegible(), ...misplaced()])
					faults.add(`${place} at ${size}: ${fault}`);
			}
		}, locale);
		// If fewer sheets were visited, a path to some of them is broken.
		expect(places).toBeGreaterThan(40);
		expect([...faults]).toEqual([]);
	});
}
