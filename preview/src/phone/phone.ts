import { directionOf, type Choices } from '../choices';
import { Host, type HostOptions } from '../host/host';
import { setColorScheme } from '../native/appearance';
import { setPlatform } from '../native/platform';
import { setTextScale } from '../native/text';

export type PhoneOptions = Pick<Choices, 'platform' | 'scheme' | 'locale' | 'dir' | 'textSize'>;

/** Turns the page into a phone with these settings, and returns its host. */
export function setUpPhone(options: PhoneOptions, hostOptions?: HostOptions): Host {
	const { platform, scheme, locale, textSize, dir = directionOf(locale) } = options;
	setPlatform(platform);
	document.dir = dir;
	setTextScale(textSize);
	const isDark = setColorScheme(scheme) === 'dark';
	return new Host({ ...hostOptions, platform, isDark });
}
